using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Everything that the company has with it, and all about the chosen thing.</summary>
public sealed partial class BackpackPage : SectionPage
{
    private const int Skills = 0, Items = 1, Weapons = 2, Jewels = 3;

    public override string URL => "/backpackpage/";

    protected override string Lesson => "OpenItemPage";

    protected override string TitleCaption => "Place_armory";

    private static UserDataObject? Account => ClientData.instance.userData;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        tabs.Choose(Items);
    }

    internal void OpenTab(int tab, int kind = 0)
    {
        tabs.Choose(tab);
        things.Head.Kinds?.Choose(kind);
    }

    internal void Choose(Thing? thing) => things.Choose(thing is null ? [] : [thing]);

    private void ShowChosen()
    {
        pane.SetShown(things.Current is not null);
        if (things.Current is { } thing)
            pane.Show(thing, canUse: true);
    }

    private void ShowTab(int tab)
    {
        things.Head.Kinds = tab switch { Skills => elements, Weapons => hands, Jewels => colours, _ => null };
        weaponKeys.Object.Active = tab == Weapons;
        things.Head.Order.Caption = tab == Weapons ? "sort_weapon_2" : "sort_item_0";
        List();
    }

    private void List()
    {
        int kind = things.Head.Kinds?.CurrentChoice.Value ?? 0;
        things.Records = tabs.Current switch
        {
            Skills => [.. Stacks(Account?.skills, Thing.Skill).Where(thing => Skill.GetSkill(thing.Id) is { } row && (int)row.Element == kind)],
            Weapons => [.. (Account?.weapons ?? []).Select(static weapon => Thing.Of(weapon)).Where(thing => (int?)thing.Design?.label == kind).OrderByDescending(static thing => thing.Stars)],
            Jewels => [.. Stacks(Account?.items, Thing.Item).Where(thing => thing.Jewel?.color == kind)],
            _ => [.. Stacks(Account?.items, Thing.Item).Where(static thing => thing.Jewel is null)],
        };
        Choose(things.Records.FirstOrDefault());
    }

    private static IEnumerable<Thing> Stacks(List<ObjectContainer>? stacks, string type) => (stacks ?? []).Select(stack => new Thing(type, stack.id, stack.num));
}
