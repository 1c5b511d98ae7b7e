using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Vellmarch.Server;

namespace Vellmarch.Tests.Play;

public partial class AddressTests : PlayTest
{
    /// <summary>The tab of quests for which the world has no areas. It stays hidden.</summary>
    private const string HiddenTab = "/gaidensection/";

    /// <summary>Addresses under which the unit list opens for a special purpose.</summary>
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
        // Pages that are otherwise created on first use are registered here.
        foreach (Type page in typeof(UIFramePage).Assembly.GetTypes().Where(static type =>
            type.IsSubclassOf(typeof(UIFramePage)) && !type.IsAbstract && type.GetConstructor([]) != null))
            UIFrameManager.ins!.RegisterPage((UIFramePage)Activator.CreateInstance(page)!);
        IEnumerable<string> named = TextsOfCode().Concat(TextsOfContent()).Where(static text => Address().IsMatch(text));
        Assert.Equal("", string.Join(' ', named.Except([HiddenTab, .. Purposes]).Where(static address => !LeadsSomewhere(address))));
    }

    /// <summary>The address of a section may be followed by the name of one of its tabs, or by a number.</summary>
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

    /// <summary>Sample pictures of lists have pages of their own, "/sample...".</summary>
    [GeneratedRegex("^/(?!sample)[a-z][A-Za-z]+(/.*)?$")]
    private static partial Regex Address();

    [GeneratedRegex("\"([^\"]*)\"")]
    private static partial Regex Quoted();
}
