using System.Text.Json.Serialization;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Server.Lotteries;

/// <summary>What a player has drawn lately.</summary>
public sealed class DrawLog
{
    private const int MostLines = 100;

    /// <summary>The oldest line first.</summary>
    public List<Line> lines = [];

    /// <param name="bell">The caption of the lottery.</param>
    public sealed record Line(string time, string bell, GoodsAmount prize)
    {
        [JsonIgnore]
        public DateTimeOffset Moment => DateTimeTextConverter.TryParse(time, out DateTime date) ? new(date, ServerTime.Zone) : default;
    }

    public void Note(Call call, string bell, IEnumerable<GoodsAmount> prizes)
    {
        string now = DateTimeTextConverter.ToText(call.Now.Date);
        lines.AddRange(prizes.Select(prize => new Line(now, bell, prize)));
        lines.RemoveRange(0, Math.Max(0, lines.Count - MostLines));
    }
}
