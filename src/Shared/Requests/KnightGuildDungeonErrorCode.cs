namespace Vellmarch.Shared.Requests;

/// <summary>The reasons for which commands about a guild's dungeon are refused. The server sends the number.</summary>
public enum KnightGuildDungeonErrorCode
{
    Success = 0,
    AlreadyRegister = 1,
    OtherPlayerInDungeo = 2,
    DesignError = 3,
    ZeroDp = 4,
    ApNotEnough = 5,
    DungeonNotOpen = 6,
    NoQuestData = 7,
    NotFindData = 8,
    AuthorityNotEnough = 9,
    UserdataNotFound = 10,
    TeamNotExist = 11,
    NotInBattle = 12,
    NotFindGuild = 13,
    CantUpdateTime = 14,
    ActivityPointNotEnough = 15,
    LvNotEnough = 16,
    JoinGuildNotEnoughTime = 17,
    OtherPlayerSave = 101,
    CreateStageError = 102,
    SaveDataError = 103,
    UnkownError = 255,
}
