using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Castles;

/// <summary>
/// The scene of the war between two guilds. Asks the server for news as long as the war lasts, carries out the player's orders, and leads
/// into battles and home.
/// </summary>
public sealed class KightsGuildArenaMode : Component
{
    private const int Teams = 3;

    /// <summary>The page at home from which players set out for the war.</summary>
    private const string Gate = KnightsTabPage.Address + "castles";

    /// <summary>Seconds between two questions to the server, and the fewest when something is about to end.</summary>
    private const float Pause = 3.1f, Shortest = 1;

    /// <summary>Seconds before an order is repeated, when the server asks for that.</summary>
    private static readonly float[] RetryPauses = [1, 2, 4];

    private static readonly (float X, float Z, float Turn)[] OwnPlaces = [(9, 3, 90), (7, 2, 60), (6, 4, 80)];

    private readonly GVGbasicPage basicPanel;
    private readonly WarTeamWindow attackPage;
    private readonly CastleField field;
    private AttackType attackType;
    private int enemy = -1;
    private SceneObject? enemyFigure;

    private KightsGuildArenaMode(CastleField field, GVGbasicPage page, WarTeamWindow window)
    {
        (this.field, basicPanel, attackPage) = (field, page, window);
        basicPanel.Ordered = OpenTeams;
        basicPanel.Left = () => BackToHomePage(Gate);
        // The line has left its field, so it must not wait for the answer to another one.
        basicPanel.Said = text => StartRoutine(SendChat(text));
        attackPage.Chosen = ChooseTeam;
        attackPage.Filling = FillTeam;
    }

    private static KnightGuildArena War => ClientData.Guild.Arena;

    public static void Build(Scene scene)
    {
        MessageBox.AddTo(scene);
        GVGbasicPage page = scene.Add(new GVGbasicPage());
        WarTeamWindow window = scene.Add(new WarTeamWindow());
        window.Hide();
        scene.Add(new KightsGuildArenaMode(scene.Add(new CastleField()), page, window));
    }

    protected override void OnStarted()
    {
        War.Clear();
        MusicManager.play("base", 1, 1);
        for (int i = 0; i < Teams; i++)
        {
            if (TeamOf(i).FirstOrDefault(static unit => !UnitDataObject.IsMyMainUnit(unit), -1) is >= 0 and int one)
                field.Put(new LandFigure(one, OwnPlaces[i].X, OwnPlaces[i].Z, OwnPlaces[i].Turn));
        }
        StartRoutine("war", Enter(GlobalStates.currentMode == GlobalStates.Mode.StageMode));
        GlobalStates.currentMode = GlobalStates.Mode.KightsGuildArenaMode;
    }

    protected override void OnUpdate()
    {
        int ready = 0;
        for (int i = 0; i < Teams; i++)
        {
            int rest = War.GetCoolDownLeftTime(i);
            IReadOnlyList<int> team = TeamOf(i);
            ready += rest == 0 && team.Count > 0 && WarTeamKey.AwayFrom(team) == "" ? 1 : 0;
            basicPanel.OwnTeams[i].Show(team, rest, CastlePay.Rest);
            if (attackPage.IsShown())
                attackPage.Rows[i].Show(team, rest);
        }
        basicPanel.ShowTime(
            War.ArenaLeftTime, ready, War.EnemyNum, War.IsAttacking ? War.AttackWaitLeftTime : null,
            War.OurArenaData is { } own && own.curDeffence < own.maxDeffence);
    }

    private static IReadOnlyList<int> TeamOf(int team) =>
        [.. TeamKind.GuildWar[ClientData.instance.userData, team].Front.Where(static unit => unit >= 0)];

    // ---- News

    /// <param name="isBack">Whether the player comes from a battle of the war.</param>
    private IEnumerator Enter(bool isBack)
    {
        if (isBack)
        {
            yield return TellBattle();
        }
        else
        {
            Reply<string> reply = new();
            yield return Server.Do(new EnterGuildArena(), reply);
            if (!reply.IsGood)
            {
                // Without an answer, the player is led to the title.
                yield return Wait.UntilPlayer(static () => MessageBox.instance is not { showing: true });
                if (reply.IsAnswered)
                    GoHome();
                yield break;
            }
        }
        yield return War.AskTeamCoolDown();
        yield return AskServer();
    }

    private static IEnumerator TellBattle()
    {
        Reply<KnightGuildArenaBattleResult> reply = new();
        yield return Server.Ask(new AskArenaBattleResult(), reply);
        // Nothing else says how the battle ended, so it stays until it has been read.
        if (reply.Ending == Ending.Refused)
            Tell(Caption.Get("War_late"));
        else if (reply.Value is { } result)
            Tell(
                !result.win ? Caption.Get("War_beaten", result.enemy)
                : result.attackCastleValue > 0 ? Caption.Get("War_broke", $"{result.attackCastleValue}", result.enemy)
                : result.isAtTheGate ? Caption.Get("War_down", result.enemy)
                : Caption.Get("War_sentHome", result.enemy, $"{CastlePay.Duel}"));

        static void Tell(string words) => MessageBox.instance?.Show(Caption.Get("War_result"), words, ok: null, isCancel: false);
    }

    private IEnumerator AskServer()
    {
        while (true)
        {
            Reply<KnightGuildArenaData> reply = new();
            yield return War.AskServer(reply);
            if (reply.Ending == Ending.Refused)
            {
                // The player is no longer in the guild, or there is no war any more.
                MessageBox.instance?.Show(Caption.Get("Error"), reply.Refusal!.Caption, GoHome, isCancel: false);
                yield break;
            }
            ShowNews();
            if (War.IsAttacking)
                yield return ArenaBattleMatch();
            int left = War.ArenaLeftTime;
            if (left == 0)
            {
                yield return ShowEnd();
                yield break;
            }
            float wait = War.IsAttacking ? Math.Min(Pause, War.AttackWaitLeftTime) : Pause;
            yield return Wait.RealSeconds(Math.Max(Shortest, left > 0 ? Math.Min(wait, left) : wait));
        }
    }

    private void ShowNews()
    {
        if (War.OurArenaData is not { } own || War.EnemyArenaData is not { } other)
            return;
        // Another guild may take the place of the neighbours.
        if (enemy != other.sign)
        {
            enemyFigure?.Destroy();
            (enemy, enemyFigure) = (other.sign, field.Put(new LandFigure(other.sign, 16, 3, 270)));
        }
        basicPanel.Ours.Show(own.name, own.sign, own.score, own.curDeffence, own.maxDeffence);
        basicPanel.Theirs.Show(other.name, other.sign, other.score, other.curDeffence, other.maxDeffence);
        while (War.News.TryDequeue(out GuildArenaInfo? line))
        {
            bool isOurs = line.guild == ArenaInfoGuild.Our;
            (string icon, string text) = Describe(line, isOurs ? other.name : own.name);
            basicPanel.AddReport(icon, text, isOurs);
        }
        while (War.Talk.TryDequeue(out GuildChat? line))
            basicPanel.AddTalk(
                line.name, line.text, isNew: line.time > War.FormerTalk && line.name != ClientData.instance.AvatarData?.name);
    }

    private static (string Icon, string Text) Describe(GuildArenaInfo line, string enemy) => line.type switch
    {
        ArenaInfoType.AttackEnemyWin => ("SwordCross", Caption.Get("GVGHintAttackEnemyWin", line.mainUser, line.subUser)),
        ArenaInfoType.AttackEnemyCastleWin when line.value == 0 => ("SwordCross", Caption.Get("War_wonAtGate", line.mainUser, enemy)),
        ArenaInfoType.AttackEnemyCastleWin =>
            ("SwordCross", Caption.Get("GVGHintAttackEnemyCastleWin", line.mainUser, $"{line.value}", enemy)),
        ArenaInfoType.RepairCastle => ("Hammer", Caption.Get("GVGHintRepairCastle", line.mainUser, $"{line.value}")),
        ArenaInfoType.EnterArena => ("DoorOpen", Caption.Get("GVGHintEnterArena", line.mainUser)),
        ArenaInfoType.AttackEnemy => ("FlagVariant", Caption.Get("GVGHintAttackEnemy", line.mainUser)),
        ArenaInfoType.BeginsAnew => ("Castle", Caption.Get("War_beginsAnew", line.mainUser)),
        _ => ("ShieldSword", Caption.Get("GVGHintToFackAttacker", line.mainUser, line.subUser)),
    };

    /// <summary>Begins the battle of the team at the gate as soon as the server lets it.</summary>
    private IEnumerator ArenaBattleMatch()
    {
        Reply<AskEnterArenaBattle.Answer> reply = new();
        yield return War.AskBattle(reply);
        if (!War.IsAttacking)
            basicPanel.AddReport("DoorOpen", Caption.Get("War_cameBack"), isOurs: true);
        if (reply.Value is not { enter: true } battle || !AccountDocument.TakeStages(battle.masterData))
            yield break;
        // Another company may have mended the wall meanwhile.
        TeamCommits.Select(TeamKind.GuildWar, War.AttackTeam);
        bool isRefused = false;
        yield return StageRoad.Go(new StageVisit(new CastleStage(), battle.questID, battle.stageID), () => isRefused = true);
        // Otherwise it would be refused again with every question, and the reason would cover the way home.
        if (isRefused)
            yield return War.CallBack();
    }

    private IEnumerator ShowEnd()
    {
        Reply<AskArenaEnd.Answer> reply = new();
        for (int i = 0; !reply.IsGood; i++)
        {
            yield return Server.AskQuietly(new AskArenaEnd(), reply);
            if (reply.Refusal?.Asks?.IsReloadData == true)
            {
                // Somebody has begun the next war at that moment.
                StartRoutine("war", AskServer());
                yield break;
            }
            if (reply.Ending == Ending.Refused)
            {
                // The player was sent away at that moment.
                MessageBox.instance?.Show(Caption.Get("Error"), reply.Refusal!.Caption, GoHome, isCancel: false);
                yield break;
            }
            if (!reply.IsGood)
                yield return Wait.RealSeconds(RetryPauses[Math.Min(i, RetryPauses.Length - 1)]);
        }
        if (reply.Value is not { } end || War.OurArenaData is not { } own || War.EnemyArenaData is not { } other)
            yield break;
        attackPage.Hide();
        basicPanel.Hide();
        WarResult result = Object.Scene!.Add(new WarResult { Left = GoHome });
        result.Show(
            new(own.name, own.sign, own.score), new(other.name, other.sign, other.score), end.members,
            end.standing > 0 ? [Goods.Standing(end.standing)] : []);
    }

    // ---- Orders

    private void OpenTeams(AttackType order)
    {
        attackType = order;
        attackPage.Open(order);
    }

    private void ChooseTeam(int team)
    {
        TeamCommits.Select(TeamKind.GuildWar, team);
        int socks = ClientData.instance.GetItemNum(CastlePay.FreshSocks);
        if (War.CheckTeamCanUse(team))
            StartOnce("order", attackType switch
            {
                AttackType.attack => NetGoAttack(team),
                AttackType.defend => NetGoDefend(team),
                _ => NetGoFix(team),
            });
        else if (socks == 0)
            MessageBox.instance?.Show(
                Caption.Get("GVGBuyTeamColdDownTitle"), Caption.Get("GVGNoSocks"), ok: new Answer(Caption.Get("Confirm")),
                offer: new Answer(Caption.Get("APRecover_shop"), () => BackToHomePage($"{Gate}/{KnightsGVGPage.BuySocks}")));
        else
            MessageBox.instance?.ShowPrice(
                Caption.Get("GVGBuyTeamColdDownTitle"), Caption.Get("GVGBuyTeamColdDownLabel", $"{socks}"),
                () => StartOnce("order", NetReduceColdDown(team)));
    }

    /// <summary>Leads home, to the page where the team can be filled.</summary>
    private void FillTeam(int team)
    {
        TeamCommits.Select(TeamKind.GuildWar, team);
        BackToHomePage($"{Gate}/{KnightsGVGPage.ChangeTeams}");
    }

    private IEnumerator NetGoAttack(int team)
    {
        Reply<AttackEnemyGuild.Answer> reply = new();
        yield return Repeat(() => War.AttackEnemyGuild(team, reply), reply);
        if (!reply.IsGood)
            yield break;
        attackPage.Hide();
        // Asks at once, so that the next question comes no later than the end of the waiting.
        StartRoutine("war", AskServer());
    }

    private IEnumerator NetGoDefend(int team)
    {
        Reply<ToFaceGuildAttack.Answer> reply = new();
        yield return Repeat(() => Server.Ask(new ToFaceGuildAttack { team = KnightGuildArena.KeyOf(team) }, reply), reply);
        if (reply.Refusal?.Asks?.IsResetData == true)
        {
            attackPage.Hide();
            StartRoutine("war", AskServer());
        }
        if (reply.Value is not { } battle || !AccountDocument.TakeStages(battle.masterData))
            yield break;
        attackPage.Hide();
        yield return StageRoad.Go(new StageVisit(new CastleStage(), battle.questID, battle.stageID));
        // Where no battle begins, the team rests from now on.
        yield return War.AskTeamCoolDown();
    }

    private IEnumerator NetGoFix(int team)
    {
        Reply<string> reply = new();
        yield return Repeat(() => War.RepairCastle(team, reply), reply);
        if (reply.IsGood)
            attackPage.Hide();
        ShowNews();
    }

    private static IEnumerator NetReduceColdDown(int team)
    {
        Reply<string> reply = new();
        yield return Repeat(() => War.ResetArenaTeamCD(team, reply), reply);
    }

    private IEnumerator SendChat(string text)
    {
        Reply<KnightGuildArenaData> reply = new();
        yield return Repeat(() => War.SendChat(text, reply), reply);
        ShowNews();
        if (!reply.IsGood)
            basicPanel.GiveBack(text);
    }

    /// <summary>Sends an order again while the server asks for that, and tells the player any other refusal.</summary>
    private static IEnumerator Repeat<T>(Func<IEnumerator> send, Reply<T> reply) where T : class
    {
        yield return send();
        for (int i = 0; i < RetryPauses.Length && reply.Refusal?.Asks?.IsRetrySendServer == true; i++)
        {
            yield return Wait.RealSeconds(RetryPauses[i]);
            yield return send();
        }
        if (reply is not { IsAnswered: true, Refusal: { } last })
            yield break;
        if (last.Asks?.IsResetData == true)
            MessageBox.instance?.Show(Caption.Get("GVGCancelAttackTitle"), last.Caption, ok: null, isCancel: false);
        else
            Server.Refusing?.Invoke(last);
    }

    // ---- The way home

    private void BackToHomePage(string page)
    {
        if (War.IsAttacking)
            MessageBox.instance?.Show(
                Caption.Get("GVGBackToHomeTitle"), Caption.Get("GVGBackToHomeMsg"),
                () => StartOnce("home", NetBackToHomePage(page)), no: null);
        else
            GoHome(page);
    }

    private static IEnumerator NetBackToHomePage(string page)
    {
        Reply<string> reply = new();
        yield return Repeat(() => War.LeaveArenaAfterAttack(reply), reply);
        if (reply.IsGood)
            GoHome(page);
    }

    private static void GoHome() => GoHome(Gate);

    private static void GoHome(string page)
    {
        War.Clear();
        InitPrefab.GoLobbyScene(page);
    }
}
