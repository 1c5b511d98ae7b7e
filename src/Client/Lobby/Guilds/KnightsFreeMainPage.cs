namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Founds a guild: its name, its empty land, and the requirements.</summary>
public sealed partial class KnightsFreeMainPage : UIFramePage
{
    private bool enoughLevel;

    public override string URL => "/knightsfreemain/";

    public override string positionURL => KnightsTabPage.Address;

    /// <param name="level">The level of the player's own figure.</param>
    public void Setup(int level, string name)
    {
        KnightsGuildSetting? setting = ClientData.GetGuildSetting();
        int wanted = setting?.Restricts?.level ?? 0;
        enoughLevel = level >= wanted;
        plot.Show(GuildYard.Plan(static _ => 0));
        banner.Show(-1);
        (requireLevelLabel.Met, requireLevelLabel.Text) = (enoughLevel ? Met.Yes : Met.No, Caption.Get("Found_level", $"{wanted}"));
        requireLevelLabel.Gain = Caption.Get("Found_has", $"{level}");
        price.Set([.. (setting?.Requirements ?? []).Select(static one => new Cost(one.type ?? "", one.id, one.amount))]);
        (InputBox.CharacterLimit, InputBox.Enabled, InputBox.Value) = (setting?.Restricts?.nameLen ?? 0, enoughLevel && price.IsHeld, name);
        CountLetters(name);
    }

    private void CountLetters(string name)
    {
        letters.Text = $"{name.Length} / {InputBox.CharacterLimit}";
        create.Enabled = enoughLevel && price.IsHeld && name.Trim().Length > 0;
    }
}
