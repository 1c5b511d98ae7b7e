using Vellmarch.Server;
using Vellmarch.Server.Avatars;

namespace Vellmarch.Tests.Server;

public class AvatarNameTests
{
    [Theory]
    [InlineData("Ødlá 9", "")]
    [InlineData("龍之介", "")]
    [InlineData("حمزة", "")]
    [InlineData("की\u200Dर", "")]
    [InlineData("🦊🦊🦊", "")]
    [InlineData("\u200B \u2060", "error_AvatarName_empty")]
    [InlineData("\uFE0F\uFE0F", "error_AvatarName_empty")]
    [InlineData("🦊🦊🦊🦊", "error_AvatarName_Limit")]
    [InlineData("[i]Bob", "error_AvatarName_Signs")]
    [InlineData("Al[-]", "error_AvatarName_Signs")]
    [InlineData("\u202Eboo", "error_AvatarName_Signs")]
    [InlineData("Ann\nBo", "error_AvatarName_Signs")]
    public void Names_are_letters_that_others_see_as_they_are(string name, string refused) =>
        Assert.Equal(refused, Record.Exception(() => AvatarNames.Check(name)) is Refusal refusal ? refusal.Word : "");
}
