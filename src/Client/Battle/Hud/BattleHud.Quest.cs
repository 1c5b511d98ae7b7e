using Vellmarch.Client.App;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The menu that tells what the stage is about.</summary>
public sealed partial class BattleHud
{
    /// <summary>Scrolls for auto play; in this world, packed lunches.</summary>
    private const int AutoPlayItem = 9;

    private const float SheetFade = 0.25f;

    /// <summary>What the player has opened over the field. Until it is closed, with a click beside it or the back key, nobody acts.</summary>
    private Widget? sheet;

    /// <summary>Opens the menu, or closes it.</summary>
    public void OpenMenu()
    {
        SetScrollNumText();
        Open(sheet == Menu ? null : Menu);
    }

    public void CloseMenu() => Open(null);

    private void OpenHelp() => Open(sheet == Help ? null : Help);

    private void Open(Widget? next)
    {
        if (next == sheet)
            return;
        sheet?.FadeTo(0, SheetFade).Then(sheet.Hide);
        sheet = next;
        beside.SetShown(next is not null);
        if (next is null)
        {
            ButtonSFX.Cancel();
            StageHold.Release(beside);
            return;
        }

        ButtonSFX.Tip();
        StageHold.Take(beside);
        next.Alpha = 0;
        next.Show();
        next.FadeTo(1, SheetFade);
    }

    /// <summary>How many battles the player can still leave to the computer.</summary>
    public void SetScrollNumText() =>
        Menu.ShowScrolls(Math.Clamp(ClientData.instance.GetItemNum(AutoPlayItem), 0, 99999), stage.CanAutoPlay, stage.AllowsAutoPlay);

    private void FillMenu()
    {
        var quest = stage.Battle.quest;
        var wave = ClientData.instance.stageCache;
        Menu.Show(Caption.Get(quest.name ?? ""), StageGoals.Of(quest, QuestPassData.difficulty),
            wave?.ContinuousWaves is { Count: > 0 } waves ? (wave.ContinuousNowNumber, waves.Count) : (0, 0));
        Menu.Closed = CloseMenu;
        Menu.Retreating = stage.AskRetreat;
        Menu.Unlocking = stage.UnlockAutoPlay;
    }
}
