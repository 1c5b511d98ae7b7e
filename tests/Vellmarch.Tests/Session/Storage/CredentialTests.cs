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
}
