using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Arena;

/// <summary>The arena page: rounds against other players' defending teams, and the player's own defending team.</summary>
public sealed partial class Arena : SectionPage
{
    private const int PackedLunch = 9;

    public override string URL => "/arenalobby/";

    protected override string TitleCaption => "Place_arena";

    private static TeamArrangement Attackers => TeamKind.Arena[ClientData.instance.userData, UserDataObject.Selected];

    /// <param name="season">Null between seasons.</param>
    /// <param name="timeLeft">The time until the season ends, as text.</param>
    public void Setup(ArenaData? season, ArenaUserData own, string timeLeft, IReadOnlyList<Opponent> offered)
    {
        Head.Note = season is null ? "" : $"{Caption.Get(season.name)}, {timeLeft}";
        bool isRanked = own.myRank >= 1 && own.myRank <= season?.ARENA_DISPLAY_RANK_PERSONAL;
        currentPlaceLabel.Rank = isRanked ? own.myRank : 0;
        currentScoreLabel.Value = Written(own.myScore);
        currentWinCountLabel.Value = Written(own.myWinCount);
        currentWinCountLabel.Text = Caption.Get("Arena_wins", Written(own.totalWinCount));
        currentDefendWinCountLabel.Value = Written(own.myDefendWinCount);
        currentDefendWinCountLabel.Text = Caption.Get("Arena_defended", Written(own.totalDefendWinCount));
        for (int i = 0; i < MostRounds; i++)
            rounds[i].SpriteName = i < own.dailyPKPoint ? "tile.on" : "tile.off";
        remainPlayCountLabel.Text = Caption.Get(own.dailyPKPoint > 0 ? "RemainPlayCount" : "Arena_noRounds", $"{own.dailyPKPoint}");
        remainPlayHintLabel.Text = season is null ? "" : Caption.Get("RemainPlayHint", season.ARENA_LIST_UPDATE_TIME);
        more.SetShown(own.dailyPKPoint < MostRounds);
        int lunches = ClientData.instance.GetItemNum(PackedLunch);
        (autoPlay.Text, autoPlay.Enabled) = (Caption.Get(lunches > 0 ? "Arena_auto" : "Deploy_autoNone", $"{lunches}"), lunches > 0);
        opponents.List.Empty.Caption = season is null ? "WARNING_ARENA_NOT_OPEN" : "WARNING_ARENA_LIST_IS_EMPTY";
        opponents.Records = season is null ? [] : offered;
        opponents.Choose(opponents.Records.Take(1));
        ShowTeam(0);
    }

    /// <param name="type">0 for the attacking team, 1 for the defending one.</param>
    public void ShowTeam(int type)
    {
        teamType.Current = type;
        TeamArrangement team = type == 0 ? Attackers : TeamKind.ArenaDefence[ClientData.instance.userData, UserDataObject.Selected];
        for (int i = 0; i < Teammates.Length; i++)
        {
            Teammates[i].Show(ShownUnit.Own(team[i]));
            behind[i].SetShown(Teammates[i].Who is not null);
            behind[i].Show(ShownUnit.Own(team[i + TeamArrangement.Behind]));
            // Cards this small have room for the face only.
            (behind[i].Element, behind[i].LevelText) = (-1, "");
        }
    }

    private void FillRow(ArenaPvPObject row, Opponent one, bool isChosen)
    {
        IReadOnlyList<int> own = Attackers.Front;
        row.Setup(one, isChosen, (int)own.Select(static id => ClientData.instance.GetUnit(id)?.GetLv() ?? 1).DefaultIfEmpty(1).Average());
    }
}
