using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>How a request about a weapon ended: a number with a caption, or the server's error word.</summary>
public sealed class WeaponResponseObject
{
    private static readonly string[] Captions =
    [
        nameof(WeaponErrorCode.CantReformWeapon), nameof(WeaponErrorCode.WeaponDesignIsNull),
        nameof(WeaponErrorCode.ClientChoseBaseAttrNotMatch), nameof(WeaponErrorCode.CantEnchantWeapon),
        nameof(WeaponErrorCode.UuidDontHaveWeapon), nameof(WeaponErrorCode.UserdataNotFound),
        nameof(WeaponErrorCode.GetUserdataError), nameof(WeaponErrorCode.SaveUserdataError),
        nameof(WeaponErrorCode.GetNeedExpDataError), nameof(WeaponErrorCode.GetCostDataError),
        nameof(WeaponErrorCode.CostNotEnough), nameof(WeaponErrorCode.UnitCantEquip),
        nameof(WeaponErrorCode.UnitDontHaveEquipment), nameof(WeaponErrorCode.RepeatEnchatSameWithRollEnchat),
        nameof(WeaponErrorCode.BasicAttrIdxWrong), nameof(WeaponErrorCode.NotNeedResetReform),
        nameof(WeaponErrorCode.ClientUIDNotMatch), nameof(WeaponErrorCode.WeaponIsLock),
        nameof(WeaponErrorCode.NoRevertEnchantData),
    ];

    private string strErrorCode = "";

    public bool IsDone { get; private set; }

    public int ErrorCode { get; private set; }

    public object?[]? Args { get; private set; }

    /// <summary>A refusal may leave the number at "success" and bring only a word.</summary>
    public bool IsSuccess => ErrorCode == WeaponErrorCode.Success && strErrorCode == "";

    public string ToMessage => ErrorCode switch
    {
        < 0 and >= WeaponErrorCode.NoRevertEnchantData => Caption.Get(Captions[-ErrorCode - 1]),
        WeaponErrorCode.UnkownError => Caption.Get(strErrorCode != "" ? strErrorCode : nameof(WeaponErrorCode.UnkownError)),
        _ => "",
    };

    [FixedName]
    public string GetStrErrTC => Caption.Get(strErrorCode);

    [FixedName]
    public void SetStrErr(string error) => strErrorCode = error;

    public void Done(int errorCode, params object?[]? args)
    {
        (ErrorCode, Args, IsDone) = (errorCode, args, true);
    }

    public void Done(string errorCode, params object?[]? args)
    {
        if (int.TryParse(errorCode, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number))
        {
            ErrorCode = number;
        }
        else if (errorCode.StartsWith("error", StringComparison.Ordinal))
        {
            strErrorCode = errorCode;
        }
        else
        {
            ErrorCode = WeaponErrorCode.UnkownError;
            Log.Error($"{Caption.Get(nameof(WeaponErrorCode.UnkownError))}: {errorCode}");
        }
        (Args, IsDone) = (args, true);
    }
}
