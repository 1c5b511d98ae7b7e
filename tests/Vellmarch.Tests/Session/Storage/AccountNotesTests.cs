using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Session.Storage;

public sealed class AccountNotesTests : DataTest
{
    [Fact]
    public void Each_account_on_a_device_has_its_own_notes()
    {
        ClientFlag.Set("lesson", 1);
        AccountNotes.PutAside("first");
        Assert.Equal(0, ClientFlag.Get("lesson"));
        ClientFlag.Set("other lesson", 1);
        AccountNotes.PutAside("../second");
        AccountNotes.TakeOut("first");
        Assert.Equal((1, 0), (ClientFlag.Get("lesson"), ClientFlag.Get("other lesson")));
        AccountNotes.PutAside("first");
        AccountNotes.TakeOut("../second");
        Assert.Equal((0, 1), (ClientFlag.Get("lesson"), ClientFlag.Get("other lesson")));
    }
}
