using Vellmarch.Client.Ui.Lists;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Ui.Pages;

/// <summary>How the player wants the page's list: its order and what it leaves out. Pages of one kind share this.</summary>
public abstract partial class UIFramePage
{
    public virtual string sortingKey
    {
        get => PageSettings.SortFile(URL) is { } file ? ClientFlag.GetStr(file) : "";
        set
        {
            if (PageSettings.SortFile(URL) is { } file)
                ClientFlag.SetStr(file, value);
        }
    }

    public virtual bool listOrderIsAscending
    {
        get => PageSettings.SortFile(URL) is not { } key || PageSettings.IsAscending(key);
        set
        {
            if (PageSettings.SortFile(URL) is { } key)
                PageSettings.SetAscending(key, value);
        }
    }

    /// <summary>The values that are switched off.</summary>
    public virtual List<FilterComponent> filterComponent
    {
        get => ReadFilter("");
        set => WriteFilter("", value);
    }

    /// <summary>The values that are left on.</summary>
    public virtual List<FilterComponent> reverseFilterComponent
    {
        get => ReadFilter("reverse_");
        set => WriteFilter("reverse_", value);
    }

    private List<FilterComponent> ReadFilter(string prefix) =>
        PageSettings.FilterFile(URL) is { } file && Json.TryRead(ClientFlag.GetStr(prefix + file), out List<FilterComponent>? filter)
            ? filter
            : [];

    private void WriteFilter(string prefix, List<FilterComponent> filter)
    {
        if (PageSettings.FilterFile(URL) is { } file)
            ClientFlag.SetStr(prefix + file, Json.Write(filter));
    }
}
