using Vellmarch.Client.Lobby.Units;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Castles;

/// <summary>The window in which the player chooses one of the three teams. A resting team can be woken.</summary>
public sealed class WarTeamWindow : Panel
{
    private const float RowStep = 142;

    private readonly PaperPanel window;
    private readonly Label title, about;

    public WarTeamWindow()
    {
        (Name, OnTop, Depth, Width, Height) = ("which team", true, 10, Screen.LayoutWidth, Screen.LayoutHeight);
        Rows = [.. Enumerable.Range(0, 3).Select(place => new WarTeamRow(place)
        {
            Position = new Vector2(0, 92 - place * RowStep), Sent = () => Chosen?.Invoke(place),
            Filled = () => Filling?.Invoke(place),
        })];
        Children.Add(new Shade { Name = "beside", Darkness = 0.5f, Parts = { Anchor.Fill() }, Clicked = this.Hide });
        Children.Add(window = new PaperPanel
        {
            Name = "window", Width = 920, Height = 560, Touchable = true,
            Children =
            {
                (title = new Label { Name = "title", Style = Lettering.Heading.At(30), Position = new Vector2(0, 236) }),
                (about = new Label
                {
                    Name = "about", Style = Lettering.Label.At(16), Width = 700, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, 204),
                }),
                new RoundButton
                {
                    Name = "close", Icon = "CloseThick", LeadsBack = true, Position = new Vector2(418, 236), Clicked = this.Hide,
                },
                Rows,
            },
        });
    }

    public IReadOnlyList<WarTeamRow> Rows { get; }

    /// <summary>Called with the index of the chosen team, even if it has to be woken.</summary>
    public Action<int>? Chosen { get; set; }

    /// <summary>Called with the index of a team that has free places, which the player wants to fill.</summary>
    public Action<int>? Filling { get; set; }

    public void Open(AttackType order)
    {
        (title.Text, about.Text) = (Caption.Get($"War_who_{order}"), Caption.Get($"War_about_{order}"));
        this.Show();
        window.PopIn();
    }
}

/// <summary>All units of a team, with the key that sends it.</summary>
public sealed class WarTeamRow : Widget
{
    private const float Step = 112, KeyX = 322, KeyWidth = 196, AboveKey = 38;

    private readonly UnitsCard[] units = new UnitsCard[UserDataObject.TeamPlaces];
    private readonly Label rests, nobody;
    private readonly EnamelButton send, fill, wake;

    public WarTeamRow(int place)
    {
        (Name, Width, Height) = ($"team {place + 1}", 860, 138);
        for (int i = 0; i < units.Length; i++)
        {
            units[i] = new UnitsCard
            {
                Width = 106, Height = 124, Position = new Vector2(i * Step - 316, 0), Clicked = () => Filled?.Invoke(),
            };
        }
        Children.Add(new Label
        {
            Text = $"{place + 1}", Style = Lettering.Heading.At(36).In(Palette.Bronze), Position = new Vector2(-402, 0),
        });
        Children.Add(units);
        Children.Add(nobody = new Label
        {
            Name = "nobody", Caption = "War_nobody", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-360, 0),
        });
        Children.Add(send = new GoldButton
        {
            Name = "send", Caption = "War_send", Width = KeyWidth, Position = new Vector2(KeyX, 0), Clicked = () => Sent?.Invoke(),
        });
        Children.Add(fill = new TealButton
        {
            Name = $"fill {place + 1}", Caption = "War_fill", Icon = "AccountPlus", Width = KeyWidth, Height = 52,
            Clicked = () => Filled?.Invoke(),
        });
        Children.Add(rests = new Label { Name = "rests", Style = Lettering.Strong.In(Palette.Umber) });
        Children.Add(wake = new TealButton
        {
            Name = "wake", Caption = "War_wake", Icon = "Alarm", Width = KeyWidth, Height = 52, Position = new Vector2(KeyX, -8),
            Clicked = () => Sent?.Invoke(),
        });
    }

    public Action? Sent { get; set; }

    /// <summary>Called when the player wants to put units into free places.</summary>
    public Action? Filled { get; set; }

    /// <param name="left">Seconds of rest that are left.</param>
    public void Show(IReadOnlyList<int> team, int left)
    {
        string away = WarTeamKey.AwayFrom(team);
        for (int i = 0; i < units.Length; i++)
        {
            units[i].SetShown(team.Count > 0);
            units[i].Show(i < team.Count ? ShownUnit.Own(team[i]) : null);
            units[i].Touchable = i >= team.Count;
            units[i].Brightness = left > 0 || away != "" ? 0.62f : 1;
        }
        bool isWhole = team.Count > 0 && away == "", isResting = isWhole && left > 0, isAtGate = ClientData.Guild.Arena.IsAtGate(team);
        nobody.SetShown(team.Count == 0);
        fill.SetShown(!isWhole && !isAtGate);
        fill.Position = wake.Position;
        send.SetShown(isWhole && !isResting);
        wake.SetShown(isResting);
        rests.Text = isResting ? Caption.Get("War_rests", Counted(left)) : away;
        rests.Position = new Vector2(KeyX, isAtGate ? 0 : AboveKey);
    }
}
