namespace Vellmarch.Tests.Shared;

public class JsonTests
{
    private enum Kind
    {
        None,
        Some,
    }

    private sealed class Row
    {
        public int id = 7;
        public string Name { get; set; } = "unnamed";
        public float rate;
        public Kind kind;
        public Dictionary<string, List<int>>? team;
        public object? anything;
        public DateTime since;
    }

    [Fact]
    public void Records_keep_their_defaults_and_take_numbers_from_texts()
    {
        Row row = Json.Read<Row>("""{"rate":"12.75","kind":1,"unknown":[1],"team":{"t2":[1,2],"t1":[]},"anything":{"a":[1,"b",true]},"since":"2026/5/1 12:00"}""")!;
        Assert.Equal((7, "unnamed", 12.75f, Kind.Some), (row.id, row.Name, row.rate, row.kind));
        Assert.Equal(["t2", "t1"], row.team!.Keys);
        Assert.Equal([1, "b", true], (List<object?>)((Dictionary<string, object?>)row.anything!)["a"]!);
        Assert.Equal(new DateTime(2026, 5, 1, 12, 0, 0), row.since);
    }

    [Fact]
    public void Keys_are_written_in_the_order_of_declaration()
    {
        string text = Json.Write(new Row { anything = 3 });
        string[] keys = ["\"id\"", "\"Name\"", "\"rate\"", "\"kind\"", "\"team\"", "\"anything\"", "\"since\""];
        Assert.Equal(keys, keys.OrderBy(key => text.IndexOf(key, StringComparison.Ordinal)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("errorConnectFail")]
    [InlineData("""{"id":"many"}""")]
    [InlineData("""{"kind":"Some"}""")]
    public void A_text_that_is_no_record_is_told_not_thrown(string text)
    {
        Assert.False(Json.TryRead(text, out Row? _, out string problem));
        Assert.NotEqual("", problem);
    }
}
