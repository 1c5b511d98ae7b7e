namespace Vellmarch.Shared.Wire;

/// <summary>The results of requests about weapons.</summary>
public static class WeaponErrorCode
{
    public const int Success = 0;
    public const int CantReformWeapon = -1;
    public const int WeaponDesignIsNull = -2;
    public const int ClientChoseBaseAttrNotMatch = -3;
    public const int CantEnchantWeapon = -4;
    public const int UuidDontHaveWeapon = -5;
    public const int UserdataNotFound = -6;
    public const int GetUserdataError = -7;
    public const int SaveUserdataError = -8;
    public const int GetNeedExpDataError = -9;
    public const int GetCostDataError = -10;
    public const int CostNotEnough = -11;
    public const int UnitCantEquip = -12;
    public const int UnitDontHaveEquipment = -13;
    public const int RepeatEnchatSameWithRollEnchat = -14;
    public const int BasicAttrIdxWrong = -15;
    public const int NotNeedResetReform = -16;
    public const int ClientUIDNotMatch = -17;
    public const int WeaponIsLock = -18;
    public const int NoRevertEnchantData = -19;
    public const int CantEmbedWeapon = -20;
    public const int WeaponLockStateSamewithDoLock = -101;
    public const int UnkownError = 255;
}
