using Vellmarch.Session.Storage;

namespace Vellmarch.Tests.Session.Storage;

public sealed class CredentialTests : DataTest
{
    /// <summary>Otherwise a new account could never be opened if the server's reply got lost on the way to this device.</summary>
    [Fact]
    public void A_secret_stays_the_same_until_its_account_is_here()
    {
        string secret = Credential.Next()!;
        Assert.Equal(secret, Credential.Next());
        Credential.ForgetNext();
        Assert.NotEqual(secret, Credential.Next());
    }

    /// <summary>Part of a folder may be all that was put back, or the disk may have spoiled a file.</summary>
    [Theory, InlineData(null, true), InlineData("\0\0\0", true), InlineData("", false), InlineData("""{"seqID":"U1"}""", false)]
    public void The_secret_brings_back_an_account_whose_file_is_lost(string? left, bool isLost)
    {
        string account = Path.Combine(Folders.Data, "userDataCache");
        Credential.Save("secret");
        File.Delete(account);
        if (left != null)
            File.WriteAllText(account, left);
        Assert.Equal(isLost, LocalDataCacheObject.HasOnlySecret);
        Credential.AskAgain();
        new LocalDataCacheObject().Save();
        Assert.Equal("secret", Credential.Next());
    }
}
