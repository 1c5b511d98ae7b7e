using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Server;

namespace Vellmarch.Tests.Play;

public partial class AddressTests : PlayTest
{
    /// <summary>Places that are still to be built.</summary>
    private static readonly string[] Coming =
    [
        "/arenalobby/", "/arenapvpcountrecoverpage", "/gaidensection/", "/guildsection/", "/knightspage/", "/legionpage/",
        "/pvpselectorpanel/", "/raidpage/", "/raidpanel/",
    ];

    /// <summary>The list of the company goes by these names while it is open for a purpose.</summary>
    private static readonly string[] Purposes =
    [
        "/changearenateammatepage/", "/changedefenderpage/", "/changeknightteammatepage/", "/changelegionteammatepage/",
        "/dismissunitpage/", "/equippableunitspage/", "/lockedunitspage/", "/raidunitpage/", "/snsownunitslistpage/",
        "/supportunitpage/", "/useexpbookpage/", "/usekeypage/",
    ];

    [Fact]
    public void Every_address_that_code_or_content_names_leads_to_a_page()
    {
        EnterLobby();
        // Many pages are made when they are first wanted.
        foreach (Type page in typeof(UIFramePage).Assembly.GetTypes().Where(static type =>
            type.IsSubclassOf(typeof(UIFramePage)) && !type.IsAbstract && type.GetConstructor([]) != null))
            UIFrameManager.ins!.RegisterPage((UIFramePage)Activator.CreateInstance(page)!);
        IEnumerable<string> named = TextsOfCode().Concat(TextsOfContent()).Where(static text => Address().IsMatch(text));
        Assert.Equal("", string.Join(' ', named.Except([.. Coming, .. Purposes]).Where(static address => !LeadsSomewhere(address))));
    }

    /// <summary>Behind the address of a section may stand the word for one of its tabs, or a number.</summary>
    private static bool LeadsSomewhere(string address) => UIFrameManager.GetPageFromURL(address) switch
    {
        null => false,
        TabPage section => address.Split('/').ElementAtOrDefault(2) is null or "" or [>= '0' and <= '9', ..]
            || section.AllTabs.Any(tab => tab.Word == address.Split('/')[2]),
        _ => true,
    };

    private static IEnumerable<string> TextsOfCode()
    {
        using PEReader file = new(File.OpenRead(typeof(UIFramePage).Assembly.Location));
        MetadataReader code = file.GetMetadataReader();
        for (UserStringHandle text = code.GetNextHandle(default(UserStringHandle)); !text.IsNil; text = code.GetNextHandle(text))
            yield return code.GetUserString(text);
    }

    private static IEnumerable<string> TextsOfContent() => Directory
        .EnumerateFiles(ShippedFolders.Content, "*", SearchOption.AllDirectories)
        .SelectMany(static file => Quoted().Matches(File.ReadAllText(file))).Select(static text => text.Groups[1].Value);

    /// <summary>Pictures of lists have pages of their own, "/sample...".</summary>
    [GeneratedRegex("^/(?!sample)[a-z][A-Za-z]+(/.*)?$")]
    private static partial Regex Address();

    [GeneratedRegex("\"([^\"]*)\"")]
    private static partial Regex Quoted();
}
