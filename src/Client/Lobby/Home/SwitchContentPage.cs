namespace Vellmarch.Client.Lobby.Home;

/// <summary>
/// The right half of pages with a list: it shows the entry that is chosen at the left. Each kind of content has a word, with which the
/// pane is opened: "/switchcontentpage/shop/". With "team" and "knights" one of the units stands there and has something to say.
/// </summary>
public sealed class SwitchContentPage : UIFramePage
{
    private const int MostTries = 10;
    private static readonly string[] WithPortrait = ["team", "knights"];

    private readonly Dictionary<string, Component> contents = [];
    private Widget StatusBase = null!;
    private Portraits portrait = null!;
    private string active = "";

    /// <summary>The units that may greet the player on the pane.</summary>
    public enum ListType
    {
        Teammate = 0,
        Units = 1,
        UnitLibrary = 2,
    }

    public override string URL => "/switchcontentpage/";

    /// <summary>The entry of the list that is shown.</summary>
    public Component? ShopActiveTarget { get; private set; }

    /// <summary>Adds a kind of content; it is hidden until something is chosen.</summary>
    [FixedName]
    public void AddContent(string word, Component content)
    {
        contents[word] = content;
        content.Hide();
        content.Parent = Object;
    }

    public override void OnOpen(string[] param)
    {
        // It lies over the page that opens it.
        Object.Order = int.MaxValue;
        if (param.ElementAtOrDefault(2) is { Length: > 0 } word)
        {
            if (contents.ContainsKey(word) && word != active)
            {
                CloseDisplayObject();
                active = word;
            }
            StatusBase.SetShown(WithPortrait.Contains(word));
        }
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        StatusBase.Hide();
        foreach (Component content in contents.Values)
            content.Hide();
        active = "";
        base.OnClose();
    }

    /// <summary>Shows the content for an entry of the list.</summary>
    [FixedName]
    public void SetDisplayObject(Component? target)
    {
        if (target is null || contents.Count == 0)
            return;
        ShopActiveTarget = target;
        StatusBase.Hide();
        GetContent().Show();
    }

    public void CloseDisplayObject() => GetContent().Hide();

    public Component? GetContent() => contents.GetValueOrDefault(active);

    /// <summary>Fills the current content, if it is of the expected type.</summary>
    [FixedName]
    public void SetupContent<T>(Action<T> setup) where T : Component
    {
        if (GetContent() is not { } content)
            return;
        if (content.Object.Get<T>() is { } expected)
            setup(expected);
        else
            Log.Warning($"The pane shows '{active}', which is no {typeof(T).Name}.");
    }

    // ---- The unit beside the page

    /// <param name="UID">Another player, whose own figure is shown; "" for one of the player's units.</param>
    public void SetupPortraits(int faceID, string UID = "")
    {
        portrait.SetupPortraits(faceID, UID == "" ? null : ClientData.Players.GetAvatarWithUID(UID));
        StatusBase.Show();
    }

    /// <param name="text">What the unit says; "" for nothing.</param>
    public void SetupPortraitAndGossip(int faceID, string text)
    {
        portrait.SetupPortraits(faceID);
        portrait.SetupCharacterGossip(text);
    }

    /// <summary>Lets one of the units greet the player, if one of a few tries finds a greeting.</summary>
    public void SetupPortraitGossip(ListType type)
    {
        if (ClientData.instance.userData is not { } account
            || account.GetTeamAtHome() is not { Count: > 0 } team)
            return;
        List<int> units = type switch
        {
            ListType.Teammate => team,
            ListType.Units => [.. (account.units ?? []).Select(static unit => unit.id)],
            _ => [.. (account.unitsLibrary ?? []).Select(static entry => entry.id)],
        };
        (int unit, string greeting) = (-1, "");
        for (int i = 0; i < MostTries && greeting == "" && units.Count > 0; i++)
        {
            unit = units[Random.Shared.Next(units.Count)];
            greeting = GreetingSpeaker.GetGreetingMsg(unit);
        }
        if (unit >= 0)
            SetupPortraitAndGossip(unit, greeting);
    }

    protected override void Build()
    {
        Depth = 24;
        Children.Add(StatusBase = new Widget
        {
            Name = "status", Position = new Vector2(390, -60),
            Children =
            {
                (portrait = new Portraits
                {
                    Name = "portrait", Width = 420, Height = 525, SpeechWidth = 270, SpeechPlace = new Vector2(-190, 190),
                }),
            },
        });
        StatusBase.Hide();
    }
}
