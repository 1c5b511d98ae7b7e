using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Founds a guild: its name, its empty land, and the requirements.</summary>
public sealed partial class KnightsFreeMainPage : UIFramePage
{
    private bool enoughLevel;

    public override string URL => "/knightsfreemain/";

    public override string positionURL => KnightsTabPage.Address;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        plot.Show(GuildYard.Plan(static _ => 0));
        banner.Show(-1);
        ShowRequirements();
    }

    /// <param name="level">The level of the player's own figure.</param>
    public void Setup(int level, string name)
    {
        KnightsGuildSetting? setting = ClientData.GetGuildSetting();
        int wanted = setting?.Restricts?.level ?? 0;
        enoughLevel = level >= wanted;
        (requireLevelLabel.Met, requireLevelLabel.Text) = (enoughLevel ? Met.Yes : Met.No, Caption.Get("Found_level", $"{wanted}"));
        requireLevelLabel.Gain = Caption.Get("Found_has", $"{level}");
        price.Set([.. (setting?.Requirements ?? []).Select(static one => Goods.Of(one.type, one.id, one.amount))]);
        (InputBox.CharacterLimit, InputBox.Enabled, InputBox.Value) = (setting?.Restricts?.nameLen ?? 0, enoughLevel && price.IsHeld, name);
        CountLetters(name);
    }

    private void ShowRequirements()
    {
        if (ClientData.instance.userData is { } account)
            Setup(account.GetPlayerLevel(), InputBox.Value);
    }

    private void CountLetters(string name)
    {
        letters.Text = $"{name.Length} / {InputBox.CharacterLimit}";
        create.Enabled = enoughLevel && price.IsHeld && name.Trim().Length > 0;
    }

    private void CreateKnights()
    {
        ButtonSFX.Open();
        if (create.Enabled)
            StartOnce("found", CheckName(InputBox.Value.Trim()));
    }

    /// <summary>Asks whether the player may found a guild with this name, and then for its sign.</summary>
    private static IEnumerator CheckName(string name)
    {
        Reply<string> right = new();
        yield return Server.Do(new CanCreateGuild(), right);
        if (!right.IsGood)
            yield break;
        Reply<List<KnightsGuildObject>> same = new();
        yield return Server.Do(new GetGuildList { guildName = name }, same);
        if (same.Value is not { } taken)
            yield break;
        if (taken.Count > 0)
            Message.Tell(Caption.Get("Error"), Caption.Get("error_KnightsName_Exist"));
        else
            KnightsSelectIconPage.Open(name, current: -1, isCreating: true);
    }
}
