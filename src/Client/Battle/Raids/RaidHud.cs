using Vellmarch.Battle;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared;
using TacticCommType = Vellmarch.Client.Battle.Raids.MultiplayController.TacticCommType;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>What a raid adds to the interface of a battle: the players, their commands, and news about who comes and goes.</summary>
public sealed class RaidHud : Widget
{
    private const float PickTime = 5, WordsStay = 3, NewsStay = 5, WordsHeight = 0.4f;

    private readonly OrderHud hud;
    private readonly SceneController stage;
    private readonly MultiplayController shared;
    private readonly RaidPlayerRow players;
    private readonly RaidCommPanel bar;
    private readonly Widget commands;
    private readonly Sprite newsBand;
    private readonly Label news;
    private readonly HashSet<string> gone = [];
    private readonly Dictionary<string, Popup> words = [];
    private double newsUntil;

    public RaidHud(OrderHud hud, SceneController stage, MultiplayController shared)
    {
        (this.hud, this.stage, this.shared, Name) = (hud, stage, shared, "raid");
        Parts.Add(Anchor.Fill());
        Children.Add(players = new RaidPlayerRow
        {
            Name = "players", Pivot = Pivot.TopRight, Parts = { BattleHud.Corner(right: 16, top: 106) },
        });
        Children.Add(commands = new RoundButton
        {
            Name = "commands", Icon = "BullhornVariant", Diameter = 48, TakesBack = true, Clicked = OpenBar,
            Parts = { BattleHud.Corner(right: 250, top: 106) },
        });
        Children.Add(new Widget
        {
            Name = "bar", Size = Vector2.Zero, Parts = { BattleHud.Corner(bottom: 16) },
            Children = { (bar = new RaidCommPanel { Name = "say", Sent = Send }) },
        });
        // Names of units may stand behind it.
        Children.Add(newsBand = new Sprite
        {
            SpriteName = "band", Color = Palette.Night.Fade(0.85f), Width = 640, Height = 34, Parts = { BattleHud.Corner(top: 142) },
            Children =
            {
                (news = new Label
                {
                    Name = "news", Style = Lettering.Subheading.In(Palette.Paper).Outlined(), ReadsMarks = false, Width = 600,
                }),
            },
        });
        bar.Hide();
        shared.Commanded = Show;
    }

    private List<MultiPlayUserData> Everybody => shared.Battle.Settings.playerData;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        players.SetShown(!hud.IsSheetOpen);
        commands.SetShown(!hud.IsSheetOpen);
        bar.Rested = shared.Rested;
        bar.CanSend = shared.CanSendComm;
        // The commands lie over the keys, not over the field.
        hud.HasOrders = !bar.IsShown();
        if (!StageHold.IsHeld && !hud.IsSheetOpen)
            ListenToKeys();
        players.Show(
            Everybody.FindIndex(player => player.UID == shared.tokenHolderUID),
            [.. Everybody.Select(player => (player.avatarData?.name ?? "", SignOf(player.UID)))]);
        foreach (MultiPlayUserData player in Everybody.Where(player => shared.Battle.HasLeft(player.UID) && gone.Add(player.UID!)))
            (news.Text, newsUntil) = (Caption.Get("Raid_hasLeft", player.avatarData?.name ?? ""), Clock.RealTime + NewsStay);
        if (shared.IsAway)
            news.Text = Caption.Get("Raid_comingBack");
        else if (!shared.AllDoneLoading)
            news.Text = Caption.Get("RaidWaitingForPlayerMsg", $"{shared.PlayerOnHaltCount}", $"{MathF.Round(shared.StartLeft)}");
        else if (Clock.RealTime > newsUntil)
            news.Text = shared.IsHolderAway
                ? Caption.Get("Raid_isAway", Everybody.Find(player => player.UID == shared.tokenHolderUID)?.avatarData?.name ?? "") : "";
        // The banner has the same place.
        newsBand.SetShown(news.Text != "" && !hud.Banner.IsShown());
    }

    protected override void OnDestroyed()
    {
        shared.Commanded = null;
        base.OnDestroyed();
    }

    /// <summary>The keys of a unit's actions stand for the commands while those lie over them.</summary>
    private void ListenToKeys()
    {
        if (Keys.WentDown(Key.T))
            OpenBar();
        for (int command = 1; command <= 9 && bar.IsShown(); command++)
        {
            if (Keys.WentDown(Key.Digit0 + command))
                bar.Press(command);
        }
    }

    private void OpenBar()
    {
        if (bar.IsShown())
            bar.SlideOut();
        else
            bar.SlideIn();
    }

    private void Send(int command)
    {
        ButtonSFX.Ok();
        TacticCommType type = (TacticCommType)command;
        if (type < MultiplayController.FirstWithoutCell)
            StartRoutine("pick", PickCell(type));
        else if (shared.SendComm(type))
            bar.SlideOut();
    }

    /// <summary>Sends a command with the next cell on which the player clicks.</summary>
    private IEnumerator PickCell(TacticCommType type)
    {
        bar.SlideOut();
        double pickUntil = Clock.RealTime + PickTime;
        (news.Text, newsUntil) = (Caption.Get("Raid_pickCell", Caption.Get($"TComm_{(int)type}")), pickUntil);
        stage.Input.IsPicking = true;
        try
        {
            while (Clock.RealTime < pickUntil)
            {
                yield return null;
                if (stage.Input.PickedCell is not { } cell)
                    continue;
                shared.SendComm(type, cell);
                pickUntil = newsUntil = 0;
            }
        }
        finally
        {
            stage.Input.IsPicking = false;
        }
    }

    /// <summary>Shows a player's command above their unit, and a flag on its cell.</summary>
    private void Show(MultiplayController.TacticComm comm)
    {
        int player = Everybody.FindIndex(one => one.UID == comm.UID);
        if (player < 0 || stage.Figures.FirstOrDefault(figure => OwnerOf(figure.Unit.ID) == comm.UID) is not { } speaker)
            return;
        if (words.Remove(comm.UID!, out Popup? former))
            former.Destroy();
        Popup bubble = words[comm.UID!] =
            new Popup
            {
                Name = "command", Speaker = Everybody[player].avatarData?.name ?? "", Text = Caption.Get($"TComm_{(int)comm.type}"),
                Parts = { new SelfDestruct { selfdestruct_in = WordsStay, useUnscaleTime = true } },
            };
        Children.Add(bubble);
        bubble.FitToWords();
        bubble.Stand(speaker.Object, speaker.Height + WordsHeight, isLeft: speaker.Panel.WorldBox.Center.X > 0);
        if (stage.Field.Cells.Contains(new Point(comm.x, comm.y)))
            Children.Add(new CoopCommFlag(player, stage.Field.PlaceOf(new Point(comm.x, comm.y))));
    }

    /// <summary>Marks players whose units the computer leads, and those of whom nobody stands any more.</summary>
    private string SignOf(string? player) => shared.Battle.HasLeft(player) ? "Sleep"
        : stage.Figures.Any(figure => OwnerOf(figure.Unit.ID) == player) ? "" : "SeatOutline";

    private string? OwnerOf(int unit) =>
        stage.Battle.GetUnitFromUniqueBattleFeildID(unit, includeDead: false, includeSupporter: false)?.ownerUID;
}
