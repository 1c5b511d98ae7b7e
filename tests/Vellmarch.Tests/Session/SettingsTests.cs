using System.Collections;
using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Session;

public class SettingsTests : DataTest
{
    [Fact]
    public void Settings_are_the_usual_ones_until_they_are_saved()
    {
        SystemSetting settings = Data.systemSetting;
        Assert.Equal((100, 75, 50, true, false),
            (settings.Volumn_Background, settings.Volumn_System, settings.Volumn_CV, settings.isEnablePush, settings.isDisableBuffFX));
        Assert.False(LocalFileHandler.instance.FileExsist("SystemSetting"));

        LocalFileHandler.instance.Save("""{"Volumn_CV":20}""", "SystemSetting");
        Loop.Reset();
        Data.systemSetting.isDisableBuffFX = true;
        Data.SaveSystemSetting();
        Loop.Reset();
        Assert.Equal(
            (100, 20, true), (Data.systemSetting.Volumn_Background, Data.systemSetting.Volumn_CV, Data.systemSetting.isDisableBuffFX));
    }

    [Fact]
    public void Routines_go_side_by_side()
    {
        List<string> steps = [];
        CoroutinePipeline pipeline = new();
        pipeline.AddCoroutine(Steps("a", 3));
        pipeline.AddCoroutine(Steps("b", 1));
        IEnumerator all = pipeline.Run();
        int waits = 0;
        while (all.MoveNext())
            waits++;
        Assert.Equal(4, waits);
        Assert.Equal(["a1", "b1", "a2", "a3"], steps);
        Assert.False(pipeline.Run().MoveNext());

        IEnumerator Steps(string name, int count)
        {
            for (int step = 1; step <= count; step++)
            {
                steps.Add(name + step);
                yield return null;
            }
        }
    }

    [Fact]
    public void The_hub_is_made_again_when_it_was_destroyed()
    {
        CoroutineHub hub = CoroutineHub.GetInstance();
        Assert.Same(hub, CoroutineHub.GetInstance());
        hub.Destroy();
        Frames();
        Assert.NotSame(hub, CoroutineHub.GetInstance());
        Assert.True(CoroutineHub.GetInstance().IsRunning);
    }

    [Fact]
    public void The_world_switches_buttons_and_tutorials()
    {
        Assert.Null(ClientData.GetMasterData());
        Load("MasterDataSwitcher.txt", """
            {"homeButtonSwitch":[{"name":"Shop","visiable":true},{"name":"Shop"}],"newTutorialActive":[{"keyName":"OpenShop","active":true}],"btnState":[{"key":"Arena","level":15}]}
            """);
        MasterDataSwitcher switches = ClientData.GetMasterData()!;
        Assert.Equal(
            (true, true, 15), (switches.GetButtonSwitcher("Shop")!.visiable, switches.GetTutorialData("OpenShop")!.active,
                switches.GetButtonState("Arena")!.level));
        Assert.Null(switches.GetButtonSwitcher("Inn"));
    }
}
