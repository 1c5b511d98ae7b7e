using System.Globalization;

namespace Vellmarch.Server.Launch;

public sealed class GetServerTime : Command
{
    public override bool IsForAnybody => true;

    public override object Run(Call call) => call.Now.Seconds.ToString(CultureInfo.InvariantCulture);
}
