using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>The guild's dungeon, with bosses that all members fight one after the other.</summary>
public sealed partial class KnightDungeonPage : UIFramePage
{
    private const float BossTurn = 135, BossSize = 1.5f;

    /// <summary>The difference in levels at which a boss is too strong for the player.</summary>
    private const int MuchStronger = 25;

    /// <summary>The number of the zone that is shown, the one that is listed, and the seconds that are shown until it is free.</summary>
    private int stageId, listed, busyFor;

    /// <summary>The zone in the picture, and whether its boss is there.</summary>
    private (int Zone, bool HasBoss) pictured;

    public override string URL => "/knightdungeonpage/";

    public override string positionURL => KnightsTabPage.Address;

    protected override string Lesson => "knights_activity";

    private static KnightGuildDungeon Dungeon => ClientData.Guild.Dungeon;

    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    private GuildDungeonDesignData? Row => ClientData.Tables.guildDungeonDesignTable?.GetGuildDungeonDesignData(stageId);

    private static bool IsOfficer => Account.guildJob != GuildOffices.Member;

    private static bool WasElsewhere => OpenZones.Any(static id => Dungeon.GetGuildDungeonData(id)?.wasElsewhere == true);

    private static bool IsGrown => Account.GetPlayerLevel() >= ClientData.GetConstValue(ConstID.GVELimitLv);

    /// <summary>The zones that are open at this time of the year.</summary>
    private static int[] OpenZones =>
    [
        .. (ClientData.Tables.guildDungeonDesignTable?.Rows ?? [])
            .Where(static row => new TimePeriod(row.dateBegin ?? "", row.dateEnd ?? "").IsInTime(ClientData.ServerNow))
            .Select(static row => row.id),
    ];

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        OpenView(Math.Max(0, views.Current));
        Reload();
    }

    public override void CatchUp() => Reload();

    /// <summary>Shows a zone.</summary>
    public void ShowZone(int id)
    {
        stageId = id;
        other.SetShown(OpenZones.Length > 1);
        foreach (Widget part in (Widget[])[boss, progressSlider, ActivityTimeLabel, DPLabel, rewardLable, enter, DungeonInfoButton])
            part.SetShown(Row is not null);
        if (Row is not { } row)
        {
            nameLabel.Text = Caption.Get("Cellar_noneOpen");
            return;
        }
        nameLabel.Text = Caption.Get(row.PVE_quest_name);
        boss.ShowGoods(Goods.Unit(row.Boss_id));
        Refresh();
    }

    public void OpenView(int view)
    {
        views.Current = view;
        damage.SetShown(view == 0);
        booty.SetShown(view == 1);
        bootyHint.SetShown(view == 1);
        log.SetShown(view == 2);
    }

    /// <summary>Fetches what is no longer fresh, and shows everything anew.</summary>
    private void Reload()
    {
        ShowZone(OpenZones.Contains(stageId) ? stageId : FindSuitable());
        StartRoutine("lists", Follow());
    }

    /// <summary>Keeps the page up to date while it is open, since other members fight the same bosses.</summary>
    private static IEnumerator Follow()
    {
        bool isOpen = true;
        while (isOpen)
        {
            yield return Dungeon.Fetch(refusal =>
            {
                isOpen = false;
                Server.Refusing?.Invoke(refusal);
            });
            yield return Wait.RealSeconds(1);
        }
    }

    /// <summary>The hardest zone in which the player's company can do much; they are in the order of their levels.</summary>
    private static int FindSuitable()
    {
        int most = Account.GetPlayerLevel() + MuchStronger;
        int[] all = OpenZones;
        return all.LastOrDefault(
            id => ClientData.Tables.guildDungeonDesignTable?.GetGuildDungeonDesignData(id) is { } row
                && QuestObject.GetQuestObject(row.PVE_stage_id, row.PVE_quest_id)?.levels?.ElementAtOrDefault(0) <= most,
            all.FirstOrDefault());
    }

    /// <summary>Shows the state of the zone and its lists.</summary>
    private void Refresh()
    {
        if (Row is not { } row)
            return;
        GuildDungeonData? state = Dungeon.GetGuildDungeonData(row.id);
        int hp = state?.hp ?? row.Boss_hp, tries = Account.DP;
        progressSlider.Value = hp / (float)Math.Max(1, row.Boss_hp);
        progressSlider.Text = $"{Caption.GetUnitName(row.Boss_id)}   {Written(hp)} / {Written(row.Boss_hp)}";
        (DPLabel.Value, DPLabel.IsShort) = ($"{tries} / {ClientData.GetConstValue(ConstID.PVEDailyLimit)}", tries == 0);
        bool isOpen = state?.available != false;
        ShowLand(row, isOpen);
        ActivityTimeLabel.Caption = isOpen ? "Cellar_open" : "Cellar_returns";
        DateTime change = isOpen && DateTimeTextConverter.TryParse(row.dateEnd, out DateTime end) && end < NextWeek() ? end : NextWeek();
        ActivityTimeLabel.Value = MiscUtilities.FormatTimeSpanStr(change - ClientData.ServerNow);
        TimeSpan quick = ClientData.ServerTimeToLocalTime(state?.extraRewardLimit ?? 0) - ClientData.ServerNow;
        rewardLable.SetShown(isOpen && quick > TimeSpan.Zero);
        rewardLable.Text = Caption.Get("Cellar_speed", MiscUtilities.FormatTimeSpanStr(quick));
        (rewardLable.Value, rewardLable.IsShort) = (InWords(row.type_speed, row.item_speed, row.amount_speed), false);
        ShowEntrance(row, state);
        ShowLists(row);
    }

    /// <summary>Shows the picture of the zone, or else the land of its stage, with the boss while it is there.</summary>
    private void ShowLand(GuildDungeonDesignData row, bool isThere)
    {
        if (pictured == (row.id, isThere) || QuestObject.GetQuestObject(row.PVE_stage_id, row.PVE_quest_id) is not { } quest)
            return;
        pictured = (row.id, isThere);
        LandFigure figure = new(row.Boss_id, (quest.width - 1) / 2f, (quest.height - 1) / 2f, BossTurn, BossSize);
        bigPic.Show(Battle.Field.Battlefield.PlanOf(quest), isThere ? [figure] : []);
        picture.Hide();
        DownloadImgManager.ShowImg(row.quest_pic, picture);
        bigPic.SetShown(!picture.IsShown());
    }

    private void ShowEntrance(GuildDungeonDesignData row, GuildDungeonData? state)
    {
        busyFor = (int)Math.Ceiling(Dungeon.GetShortPlayerLeftTime(row.id));
        if (state?.available == false)
        {
            bool mayOpen = IsOfficer && state.canReopen;
            int points = Account.KnightsGuild?.activityPoint ?? 0;
            (inside.Icon, inside.Text) = ("Sleep", Caption.Get("Cellar_gone"));
            rewardLable.SetShown(mayOpen);
            (rewardLable.Text, rewardLable.Value) =
                (Caption.Get("Cellar_price"), Caption.Get("Cellar_points", $"{row.replace_cost}", $"{points}"));
            rewardLable.IsShort = points < row.replace_cost;
            (enter.Caption, enter.Enabled) = (mayOpen ? "Cellar_reopen" : "Cellar_wait", mayOpen && points >= row.replace_cost);
            return;
        }
        (inside.Icon, inside.Text) = !IsGrown ? ("Lock", Caption.Get("GVELimitLv", $"{ClientData.GetConstValue(ConstID.GVELimitLv)}"))
            : state?.wasElsewhere == true
                ? ("Lock", Caption.Get("Cellar_elsewhere", MiscUtilities.FormatTimeSpanStr(NextWeek() - ClientData.ServerNow)))
            : busyFor > 0 ? ("DoorClosedLock", Caption.Get("Cellar_inside", Counted(busyFor)))
            : ("DoorOpen", Caption.Get("Cellar_free"));
        (enter.Caption, enter.Enabled) = ("Cellar_enter", state?.wasElsewhere == false && IsGrown && busyFor == 0 && Account.DP > 0);
    }

    private void ShowLists(GuildDungeonDesignData row)
    {
        // Lists of the same zone stay where the player reads them.
        if (listed == row.id)
            damage.InPlace(() => booty.InPlace(() => log.InPlace(() => List(row))));
        else
            List(row);
        listed = row.id;
    }

    private void List(GuildDungeonDesignData row)
    {
        damage.Empty.Caption = Dungeon.GetGuildDungeonData(row.id) is null ? null : "Cellar_noDamage";
        damage.Records = RankedPlayer.Order(Dungeon.DamageRank.Where(hit => hit.dungeonID == row.id)
            .Select(static hit => (Describe(hit.avatar, hit.name, hit.leader), (long)hit.damage)));
        booty.Records =
        [
            .. ClientData.Tables.guildDungeonDesignTable!.GetBootyDataList(row.id).Index()
                .Where(static one => one.Item is { type: not "", item: not 0 }).Select(one => Describe(one.Item, one.Index)),
        ];
        bootyHint.Text = Caption.Get(booty.Records.Any(static one => one.Left > 0) ? "Booty_hint" : "Booty_hintGone");
        log.Records = [.. Dungeon.BootyLogs];
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (busyFor > 0 && Row is { } row && (int)Math.Ceiling(Dungeon.GetShortPlayerLeftTime(row.id)) != busyFor)
            ShowEntrance(row, Dungeon.GetGuildDungeonData(row.id));
    }

    private static BootyEntry Describe(BootyData one, int place) => new(
        one.Goods, [.. Dungeon.GetRegisterBootyData(one.type, one.item).Select(static who => Describe(who.avatar, who.name, who.leader))],
        Dungeon.GetBootyNum(one.type, one.item), place, IsGrown && !WasElsewhere);

    /// <summary>Another member, as they were when the server made the list.</summary>
    private static PlayerInfo Describe(AvatarObject? figure, string? name, int leader) => new(
        figure ?? new AvatarObject { name = name }, new UnitObject { id = leader }, OtherPlayers.RelationTo(figure?.UID));

    /// <summary>The beginning of the next week, in which the bosses return.</summary>
    private static DateTime NextWeek() =>
        Weeks.FirstDayOf(Weeks.NumberOf(ClientData.Today) + 1).AddHours(ClientData.GetConstValue(ConstID.DailyCountResetTime));

    // ---- What the player can press

    private void ShowOther()
    {
        int[] all = OpenZones;
        ShowZone(all[(Array.IndexOf(all, stageId) + 1) % all.Length]);
    }

    private void OpenDungeonInfo()
    {
        if (Row is not { } row)
            return;
        string rules = Caption.Get(
            "KnightDungeonMsgContent_1", $"{ClientData.GetConstValue(ConstID.PVEDailyLimit)}",
            $"{ServerClock.OnOwnClock(NextWeek()):HH:mm}", $"{ClientData.GetConstValue(ConstID.GVELimitLv)}");
        string rewards = Caption.Get(
            "KnightDungeonMsgContent_2", InWords(row.type_join, row.item_join, row.amount_join),
            InWords(row.type_break, row.item_break, row.amount_break), InWords(row.type_last_kill, row.item_last, row.amount_last),
            InWords(row.type_speed, row.item_speed, row.amount_speed));
        Message.Tell(Caption.Get("KnightDungeon"), $"{rules}\n\n{rewards}\n\n{Caption.Get("KnightDungeonMsgContent_3")}");
    }

    private void ClickGoDungeon()
    {
        if (Row is not { } row)
            return;
        if (Dungeon.GetGuildDungeonData(row.id) is { available: false } zone)
            Message.AskPrice(
                Caption.Get("CheckReOpenKnightDungeonZoneTiltle"), Caption.Get("CheckReOpenKnightDungeonZoneMsg", $"{row.replace_cost}")
                + (zone.bringsNothing ? "\n" + Caption.Get("Cellar_bringsNothing") : ""),
                () => StartOnce("reopen", Reopen(row.id)));
        else
            StartOnce("way down", GoDown(row));
    }

    /// <summary>Opens the choice of a team, unless somebody else has gone down meanwhile.</summary>
    private IEnumerator GoDown(GuildDungeonDesignData row)
    {
        Dungeon.Clear();
        yield return Dungeon.Fetch(static refusal => Server.Refusing?.Invoke(refusal));
        // After a refusal the player knows why.
        if (Dungeon.GetGuildDungeonData(row.id) is not { } zone)
            yield break;
        if (zone.available && Dungeon.GetShortPlayerLeftTime(row.id) <= 0)
            DeployPage.Open(new StageVisit(new DungeonStage(row.id), row.PVE_quest_id, row.PVE_stage_id) { WayBack = DungeonStage.Cellar });
        else
            Notice.Show(inside.Text);
    }

    private IEnumerator Reopen(int id)
    {
        yield return Dungeon.ReopenGuildDungeon(id, static () => Notice.Show(Caption.Get("KnightDungeonReOpenSuccess")));
        if (ClientData.instance.userData is { } account)
            yield return account.UpdateKnightsGuild();
        Reload();
    }

    /// <summary>Asks whether to wait for a booty, or to step out of its row.</summary>
    private void ClickBooty(BootyEntry entry)
    {
        string title = Caption.Get("RegisterBottyRewardTitle");
        if (entry.IsMine)
            Message.AskLoss(title, Caption.Get("AcceptCancelRegisterBottyRewardMsg"), Do);
        else if (Awaited is { } former)
            Message.AskLoss(title, Caption.Get("Booty_change", former.Goods.InWords, $"{former.Place}"), Do);
        else
            Message.Ask(title, Caption.Get("AcceptRegisterBottyRewardMsg"), Do);

        void Do() => StartOnce("booty", Register(entry));
    }

    /// <summary>The booty that the player waits for, in any zone, and their place in its row; null for none.</summary>
    private static (Goods Goods, int Place)? Awaited
    {
        get
        {
            if (Account is not { guildBootyType: { } type, guildBootyItem: var item } || Goods.KindOf(type) is not { } kind)
                return null;
            int place = Dungeon.GetRegisterBootyData(type, item).ToList()
                .FindIndex(static who => OtherPlayers.RelationTo(who.avatar?.UID) == Relation.Self);
            return place < 0 ? null : (new Goods(kind, item), place + 1);
        }
    }

    private IEnumerator Register(BootyEntry entry)
    {
        yield return Dungeon.RegisterBottyReward(stageId, entry.Place, entry.IsMine);
        Refresh();
    }

    /// <summary>One of a zone's rewards. Zones that leave out its kind have none.</summary>
    internal static string InWords(string? type, int id, int amount) =>
        Goods.KindOf(type) is { } kind ? new Goods(kind, id, amount).InWords : Caption.Get("Cellar_noReward");

    private static void FillLog(UIKnightRecObj row, BootyLog one) => row.Setup(
        one.name ?? "", InWords(one.type, one.item, one.itemCount),
        ServerClock.WrittenMoment(ServerClock.OnOwnClock(ClientData.ServerTimeToLocalTime(one.time))));
}
