using System.Globalization;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Stories;
using Vellmarch.Client.Tools.Trials;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Tools;

/// <summary>
/// The commands of the console. Those about weapons send the same requests as the game's pages, so they give no advantage. The server says
/// whether commands may be used at all.
/// </summary>
/// <param name="print">Shows an answer.</param>
public sealed class GM(Action<string, GmConsole.Tone> print)
{
    /// <summary>What the server's request for a lost enchantment takes for "keep the new one".</summary>
    private const int KeepsNew = 999;

    public IReadOnlyList<GmConsoleCommand> Commands =>
    [
        Ask("weapons", "", "Lists all stored weapons with their numbers.", static _ => List(Stored)),
        Ask("equipments", "[unit]", "Lists what companions carry.", static numbers => numbers is [int unit]
            ? List(CarriedBy(unit)) : ListCarried()),
        Ask("unitcanequip", "unit", "Lists the weapons that a companion can carry.", static numbers => List(Stored, weapon =>
            ClientData.GetUnitData(numbers[0]) is { } unit && ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(weapon.id)
                ?.CanBeCarriedBy(unit, ClientData.instance.GetUnitClassData(unit.id)?.cluster ?? -1) == true)),
        Order("equip", "unit number place", "Hands a stored weapon to a companion.", static numbers =>
            Find(-1, numbers[1]) is { } weapon ? new EquipWeapon { weaponUID = weapon, unitID = numbers[0], slotIdx = numbers[2] } : null),
        Order("selectweapon", "unit number", "Lets a companion fight with a weapon that it carries.", static numbers =>
            Find(numbers[0], numbers[1]) is { } weapon ? new SelectWeapon { weaponUID = weapon, unitID = numbers[0] } : null),
        Order("weaponlock", "number 0|1", "Locks a stored weapon, or sets it free.", static numbers =>
            Find(-1, numbers[0]) is { } weapon ? new LockWeapon { weaponUID = weapon, @lock = numbers[1] == 1 } : null),
        Order("sellweapon", "number ...", "Sells stored weapons.", static numbers =>
            numbers.Distinct().Select(static number => Find(-1, number)).OfType<string>().ToList() is var sold
                && sold.Count == numbers.Distinct().Count() ? new SellWeapon { uuidList = sold } : null),
        Order("expandwslot", "", "Buys room for more weapons.", static _ => new ExpandSlots()),
        Order("reform", "unit number place", "Reforms a weapon. Unit -1 means the stored ones.", static numbers =>
            Find(numbers[0], numbers[1]) is { } weapon
                ? new ReformWeapon { weaponUID = weapon, attrIdx = numbers[2], unitID = numbers[0] } : null),
        Order("resetreform", "unit number", "Takes the reforms of a weapon back.", static numbers =>
            Find(numbers[0], numbers[1]) is { } weapon ? new ResetReform { weaponUID = weapon, unitID = numbers[0] } : null),
        Order("enchant", "unit number place", "Casts a charm on a weapon.", static numbers =>
            Find(numbers[0], numbers[1]) is { } weapon
                ? new EnchantWeapon { weaponUID = weapon, enchantIdx = numbers[2], unitID = numbers[0] } : null),
        Order("revertenchant", "unit number 0|1", "Keeps the new charm of a weapon, or goes back to the old one.", static numbers =>
            Find(numbers[0], numbers[1]) is { } weapon
                ? new RevertEnchant { weaponUID = weapon, revertIdx = numbers[2] == 1 ? 0 : KeepsNew, unitID = numbers[0] } : null),
        Open("go", "address", "Opens a page, such as /teampage/.", UIFrameManager.GoURL),
        Open("story", "name", "Tells a story.", static name => CoroutineHub.GetInstance().StartRoutine(EventMode.Play(name))),
        Open("music", "name", "Plays music.", static name => MusicManager.play(name, 1, 1)),
        Ask("pause", "", "Pauses the music, or lets it go on.", static _ =>
        {
            if (MusicManager.getMusicPlayer().IsPlaying)
                MusicManager.pause();
            else
                MusicManager.unpause();
            return "";
        }),
        new("test", "[name]", "Tries parts of the engine; without a name, ends that.", TestScripts.Place),
    ];

    private static List<WeaponObject> Stored => ClientData.instance.userData?.weapons ?? [];

    private static List<WeaponObject> CarriedBy(int unit) => ClientData.instance.userData?.GetEquipments(unit) ?? [];

    /// <summary>The name of a weapon by its number in the list of a companion; for a unit below 0, in that of the stored ones.</summary>
    private static string? Find(int unit, int number) => (unit < 0 ? Stored : CarriedBy(unit)).ElementAtOrDefault(number)?.uuid;

    private static string List(List<WeaponObject> weapons, Func<WeaponObject, bool>? fits = null)
    {
        IEnumerable<string> lines = weapons.Index().Where(one => fits?.Invoke(one.Item) != false).Select(static one =>
        {
            string name = ClientData.instance.GetAnyName("weapon", one.Item.id), locked = one.Item.locked ? ", locked" : "";
            return $"{one.Index}. {name}, level {one.Item.lv}{locked}";
        });
        return string.Join('\n', lines.DefaultIfEmpty("None."));
    }

    private static string ListCarried() => string.Join('\n', (ClientData.instance.userData?.equipments ?? [])
        .Where(static one => one.Value.Count > 0)
        .Select(static one => $"{one.Key} {Caption.GetUnitName(int.Parse(one.Key, CultureInfo.InvariantCulture))}\n{List(one.Value)}")
        .DefaultIfEmpty("None."));

    /// <summary>A command that takes one word.</summary>
    private static GmConsoleCommand Open(string word, string argument, string about, Action<string> open) =>
        new(word, argument, about, words =>
    {
        if (words is not [var name])
            return Usage(argument);
        open(name);
        return "";
    });

    private static string Usage(string arguments) => $"It takes: {(arguments == "" ? "nothing" : arguments)}.";

    private static GmConsoleCommand Ask(string word, string arguments, string about, Func<int[], string> answer) =>
        new(word, arguments, about, words => Read(arguments, words, out int[] numbers) ?? answer(numbers));

    /// <summary>A command that sends a request, and lists the weapons when it is done.</summary>
    /// <param name="make">Makes the request; null when there is no such weapon.</param>
    private GmConsoleCommand Order<T>(string word, string arguments, string about, Func<int[], Request<T>?> make) where T : class =>
        new(word, arguments, about, words =>
        {
            if (Read(arguments, words, out int[] numbers) is { } problem)
                return problem;
            if (make(numbers) is not { } order)
                return "There is no weapon with that number.";
            CoroutineHub.GetInstance().StartRoutine(CarryOut(order));
            return "";
        });

    private IEnumerator CarryOut<T>(Request<T> order) where T : class
    {
        Reply<T> reply = new();
        yield return Server.AskQuietly(order, reply);
        yield return AccountRefresh.Now(withNotices: false);
        if (reply.IsGood)
            print($"Done.\n{List(Stored)}\n{ListCarried()}", GmConsole.Tone.Answer);
        else
            print(reply.Refusal is { } refusal ? Armory.InWords(refusal) : reply.Result, GmConsole.Tone.Problem);
    }

    /// <summary>Reads the numbers that a command takes.</summary>
    /// <param name="arguments">
    /// Their names. One in brackets can be left out, "..." stands for more of the last, "0|1" for one of the two.
    /// </param>
    /// <returns>What is wrong with them; null for nothing.</returns>
    private static string? Read(string arguments, string[] words, out int[] numbers)
    {
        string[] names = arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        bool takesMore = names is [.., "..."];
        numbers = new int[words.Length];
        int least = names.Count(static name => !name.StartsWith('[') && name != "...");
        if (words.Length < least || (words.Length > names.Length && !takesMore))
            return Usage(arguments);
        for (int i = 0; i < words.Length; i++)
        {
            string name = names[Math.Min(i, takesMore ? names.Length - 2 : names.Length - 1)];
            if (!int.TryParse(words[i], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out numbers[i])
                || (name == "0|1" && numbers[i] is not (0 or 1)))
                return $"'{words[i]}' is no {name.Trim('[', ']')}.";
        }
        return null;
    }
}
