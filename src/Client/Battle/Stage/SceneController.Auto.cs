using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Automatic play: the computer plays for the player, once this has been unlocked for the battle.</summary>
public sealed partial class SceneController
{
    private const string AutoFlag = "UseAutoPlay", SkillFlag = "AutoUseSkill", NoLunchNeeded = "continuousLevelNoConsume";

    private bool isInAutoPlayRequest;

    /// <summary>Whether the computer leads the player's units.</summary>
    public bool IsAuto { get; set; }

    /// <summary>Whether the computer may use skills with limited uses.</summary>
    public bool AutoUsesSkills
    {
        get => ClientFlag.Get(SkillFlag) != 0;
        set
        {
            ClientFlag.Set(SkillFlag, value ? 1 : 0);
            computer.UsesSkills = value;
        }
    }

    /// <summary>Whether automatic play has been unlocked for this battle.</summary>
    public bool CanAutoPlay { get; private set; }

    /// <summary>Whether the stage allows automatic play.</summary>
    public bool AllowsAutoPlay => (Battle.quest.miscFlag & QuestObject.MiscFlag.NoAutoPlay) == 0 && !Battle.IsCoOp;

    /// <summary>Turns automatic play on or off. If it is not unlocked yet, the player is asked to pay for it.</summary>
    public void ToggleAutoPlay()
    {
        if (!CanAutoPlay)
        {
            UnlockAutoPlay();
            return;
        }
        IsAuto = !IsAuto;
        ClientFlag.Set(AutoFlag, IsAuto ? 1 : 0);
    }

    /// <summary>Unlocks automatic play for this battle, which costs an item.</summary>
    public void UnlockAutoPlay()
    {
        if (isInAutoPlayRequest || CanAutoPlay)
            return;
        if (!AllowsAutoPlay)
            MessageBox.instance?.Show(Caption.Get("AutoPlayMsg_Title"), Caption.Get("Deploy_autoNever"), null, isCancel: false);
        else if (Opened is null)
            (CanAutoPlay, IsAuto) = (true, true);
        else if (ClientData.instance.GetItemNum(ItemDataObject.AutoPlay) == 0)
            MessageBox.instance?.Show(Caption.Get("AutoPlayMsg_Title"), Caption.Get("Deploy_autoNone"), null, isCancel: false);
        else
            MessageBox.instance?.Show(
                Caption.Get("AutoPlayMsg_Title"),
                Caption.Get("AutoPlayMsg_Confirm", $"{ClientData.instance.GetItemNum(ItemDataObject.AutoPlay)}"),
                () =>
                {
                    StartOnce("auto", AutoPlayRequest());
                    // The battle waits while the menu is open.
                    Hud.CloseMenu();
                },
                null);
    }

    /// <summary>Starts automatic play in stages that require it, or if the player used it last time.</summary>
    private IEnumerator BeginAutoPlay()
    {
        if (Battle.quest.isAutoPlay)
            (CanAutoPlay, IsAuto) = (true, true);
        else if (!CanAutoPlay && ClientFlag.Get(AutoFlag) == 1 && AllowsAutoPlay && Opened is { } cache
            && (cache.ContinuousNowNumber > 1 || ClientData.instance.GetItemNum(ItemDataObject.AutoPlay) > 0))
            yield return AutoPlayRequest();
    }

    private IEnumerator AutoPlayRequest()
    {
        isInAutoPlayRequest = true;
        Reply<string> reply = new();
        yield return Ask(new CommitAutoBattle(), reply);
        isInAutoPlayRequest = false;
        if (!reply.IsGood)
        {
            MessageBox.instance?.Show(
                Caption.Get("AutoPlayMsg_Title"), reply.Refusal?.Caption ?? Caption.Get("errorConnectFail"), null, isCancel: false);
            yield break;
        }
        (CanAutoPlay, IsAuto) = (true, true);
        ClientFlag.Set(AutoFlag, 1);
        if (reply.Result != NoLunchNeeded
            && ClientData.instance.userData?.items?.Find(static item => item.id == ItemDataObject.AutoPlay) is { } lunches)
            lunches.num--;
        Hud.SetScrollNumText();
    }
}
