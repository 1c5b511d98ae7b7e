namespace Vellmarch.Client.Lobby.Home;

/// <summary>A short description of a skill or a unit, above any page. It lets touches through.</summary>
public sealed class SkillInfoCard : PaperPanel
{
    private const float FadeIn = 0.3f, FadeOut = 0.15f;

    private readonly GoodsFrame icon;
    private readonly Label nameLabel, infoLabel;

    public SkillInfoCard()
    {
        (Name, Width, Height, OnTop, Depth, Position) = ("skill info", 520, 140, true, -4, new Vector2(0, 214));
        Children.Add(icon = new GoodsFrame
        {
            Name = "picture", Width = 84, Height = 84, Touchable = false, Position = new Vector2(-196, 0),
        });
        Children.Add(nameLabel = new Label
        {
            Name = "name", Style = Lettering.Heading.At(22), Width = 360, Pivot = Pivot.Left, Position = new Vector2(-134, 38),
        });
        Children.Add(infoLabel = new Label
        {
            Name = "info", Style = Lettering.Body.At(16), Width = 360, Height = 72, Wraps = true, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(-134, -18),
        });
        Object.Active = false;
    }

    /// <param name="type">The kind of goods, such as "skill".</param>
    public void Setup(string type, int id)
    {
        icon.ShowGoods(type, id);
        GoodsDetails details = GoodsDetails.Of(type, id);
        (nameLabel.Text, infoLabel.Text) = (details.Name, details.Info);
    }

    /// <summary>Describes a skill or, if its id is below 0, a unit.</summary>
    public void Tell(int skillID, int unitID)
    {
        if (skillID < 0 && unitID < 0)
            return;
        Setup(skillID >= 0 ? "skill" : "unit", skillID >= 0 ? skillID : unitID);
        this.Show();
        Alpha = 0;
        ButtonSFX.Click();
        this.FadeTo(1, FadeIn);
    }

    public void Close()
    {
        if (this.IsShown())
            this.FadeTo(0, FadeOut).Then(this.Hide);
    }
}
