using System.Collections;
using System.Runtime.CompilerServices;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

using Server = Vellmarch.Session.Net.Server;

/// <summary>ARCHITECTURE.md shows this page as an example, so it has to work exactly as printed there.</summary>
public class NewPageTests : PlayTest
{
    [Fact]
    public void The_page_that_newcomers_are_shown_asks_the_server_and_tells_the_answer()
    {
        EnterLobby();
        UIFrameManager.Open<InvitationPage>();
        Player.WaitUntil("the code", () => Player.TextOf("code") != "");
        Assert.Contains(ThisPage(), File.ReadAllText(Path.Combine(Vellmarch.Server.ShippedFolders.Content, "..", "ARCHITECTURE.md")));
    }

    private static string ThisPage([CallerFilePath] string here = "") => File.ReadAllText(here).Split("// ---- The page\n")[^1].Trim();
}

// ---- The page
public sealed class InvitationPage : CloseUpPage
{
    private Label code = null!;

    public override string URL => "/invitationpage/";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        StartRoutine(nameof(FetchCode), FetchCode());
    }

    protected override void Build()
    {
        base.Build();
        Head.Caption = "InviteCode";
        Children.Add(new PaperPanel
        {
            Name = "letter", Width = 560, Parts = { Frame.Fill() },
            Children = { (code = new Label { Name = "code", Style = Lettering.Heading }) },
        });
    }

    private IEnumerator FetchCode()
    {
        Reply<string> reply = new();
        yield return Server.Do(new GetInviteCode(), reply);
        code.Text = reply.Value ?? "";
    }
}
