using Vellmarch.Battle.Rules;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Automatic play: the computer plays for the player, once this has been unlocked for the battle.</summary>
public sealed partial class SceneController
{
    private bool isInAutoPlayRequest;

    /// <summary>Whether the computer leads the player's units.</summary>
    public bool IsAuto { get; set; }

    /// <summary>
    /// Whether the computer may use skills with limited uses. In a stage that always plays itself, the player's choice is for this battle.
    /// </summary>
    public bool AutoUsesSkills
    {
        get => computer.UsesSkills;
        set
        {
            computer.UsesSkills = value;
            if (!Battle.quest.isAutoPlay)
                AutoPlayChoice.UsesSkills = value;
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
        // Whoever takes over does not want the next battles to begin without them. A lunch opened on the way is for this one alone.
        if (Visit.PlaysItself && !Battle.quest.isAutoPlay)
            (AutoPlayChoice.Plays, AutoPlayChoice.UsesSkills) = (IsAuto, IsAuto && AutoUsesSkills);
    }

    /// <summary>Unlocks automatic play for this battle, which costs an item unless it is paid for.</summary>
    public void UnlockAutoPlay()
    {
        if (isInAutoPlayRequest || CanAutoPlay)
            return;
        int lunches = ClientData.instance.GetItemNum(ItemDataObject.AutoPlay);
        IEnumerable<int> company = Battle.Units.Where(static unit => unit.Side == GameState.Turn.Player).Select(static unit => unit.UnitID);
        string warning = AutoPlayChoice.WarningFor(Battle.quest, Visit, company);
        if (!AllowsAutoPlay)
            Tell(Caption.Get("Deploy_autoNever") + ".");
        else if (Opened is null)
        {
            (CanAutoPlay, IsAuto) = (true, true);
            Hud.CloseMenu();
        }
        else if (HasLunch)
            Begin();
        else if (lunches == 0)
            Tell(Caption.Get("AutoPlayMsg_None"));
        else
            MessageBox.instance?.ShowPrice(
                Caption.Get("AutoPlayMsg_Title"), $"{Caption.Get("AutoPlayMsg_Confirm", $"{lunches}")}\n{warning}".TrimEnd(), Begin);

        void Begin()
        {
            StartOnce("auto", AutoPlayRequest());
            // The battle waits while the menu is open.
            Hud.CloseMenu();
        }
    }

    /// <summary>Whether automatic play is paid for, which holds for all later waves, too.</summary>
    public bool HasLunch => Opened is { paid.lunch: true };

    /// <summary>Starts automatic play in stages that require it, or if the player has chosen it for this battle.</summary>
    private IEnumerator BeginAutoPlay()
    {
        if (Battle.quest.isAutoPlay)
            (CanAutoPlay, IsAuto) = (true, true);
        else if (!CanAutoPlay && (Visit.PlaysItself || Visit.PlaysOn) && AllowsAutoPlay && Opened is not null
            && (HasLunch || ClientData.instance.GetItemNum(ItemDataObject.AutoPlay) > 0))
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
            Tell(reply.Refusal?.Caption ?? Caption.Get("errorConnectFail"));
            yield break;
        }
        (CanAutoPlay, IsAuto) = (true, true);
        if (reply.Result != CommitAutoBattle.Free)
            OwnedGoods.ConsumeItem(ItemDataObject.AutoPlay, 1);
        Hud.SetScrollNumText();
    }

    private static void Tell(string words) =>
        MessageBox.instance?.Show(Caption.Get("AutoPlayMsg_Title"), words, null, isCancel: false);
}
