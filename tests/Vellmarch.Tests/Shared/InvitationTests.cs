using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Shared;

public class InvitationTests
{
    [Fact]
    public void An_invitation_keeps_the_keys_for_the_user_alone()
    {
        string path = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        Invitation invitation = new() { Address = "10.0.0.4", Port = 12321, Keys = WireKeys.Make() };
        try
        {
            invitation.Save(path);
            Assert.Equal(invitation, Invitation.Load(path));
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(path));
            File.WriteAllText(path, "hello");
            Assert.Throws<IOException>(() => Invitation.Load(path));
            (invitation with { Address = "10.0.0.4:12321" }).Save(path);
            Assert.Contains("without the port", Assert.Throws<IOException>(() => Invitation.Load(path)).Message);
        }
        finally
        {
            File.Delete(path);
        }
    }
}
