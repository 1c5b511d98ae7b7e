using Vellmarch.Client.App.Launch;

namespace Vellmarch.Tests.Client.App;

public class VersionRuleTests
{
    [Theory]
    [InlineData("4.2.9", true)]
    [InlineData("4.1.0", true)]
    [InlineData("4.3.0", false)]
    [InlineData("4.10.0", false)]
    [InlineData("5.2.2", false)]
    [InlineData("04.2.2", false)]
    [InlineData("", false)]
    public void A_client_fits_servers_of_its_own_line_that_are_not_ahead(string server, bool fits) =>
        Assert.Equal(fits, VersionRule.Accepts(server, "4.2.2"));
}
