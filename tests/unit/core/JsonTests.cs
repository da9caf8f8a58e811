namespace Zorvik.Tests.Core;

public class JsonTests
{
    [Fact]
    public void JsonReadsBackWrittenValues()
    {
        var json = new JSONClass
        {
            ["UID"] = JSONNode.Text(-7),
            ["done"] = JSONNode.Text(true),
            ["price"] = 0.1f,
            ["big"] = long.MaxValue,
            ["name"] = "Größe \"1\"\n\u0001<&>",
            ["none"] = (string?)null,
            ["list"] = new JSONArray { 1, "2", null, new JSONClass() },
            ["odd"] = float.NaN,
        };
        json["UID"] = JSONNode.Text(12);
        string text = json.ToString();
        Assert.StartsWith("{\"UID\":\"12\",\"done\":\"True\",\"price\":0.1,", text);

        JSONNode read = JSONNode.Parse(text)!;
        Assert.Equal(text, read.ToString());
        Assert.Equal(12, read["UID"].AsInt);
        Assert.True(read["done"].AsBool);
        Assert.Equal(0.1f, read["price"].AsFloat);
        Assert.Equal(long.MaxValue, read["big"].AsLong);
        Assert.Equal("Größe \"1\"\n\u0001<&>", read["name"].AsText);
        Assert.Equal([1, 2, 0, 0], read["list"].AsArray.Select(element => element.AsInt));
        Assert.True(float.IsNaN(read["odd"].AsFloat) && !read.HasKey("none") && read.HasKey("list"));
    }

    [Theory]
    [InlineData("\"12\"", 12, 12u, 12.0)]
    [InlineData("-3.9", -3, 0u, -3.9)]
    [InlineData("\"1.5e3\"", 1500, 1500u, 1500.0)]
    [InlineData("4294967295", 0, uint.MaxValue, 4294967295.0)]
    [InlineData("\"twelve\"", 0, 0u, 0.0)]
    [InlineData("[12]", 0, 0u, 0.0)]
    [InlineData("1e400", 0, 0u, double.PositiveInfinity)]
    public void NumbersAreReadFromNumbersAndTexts(string text, int whole, uint positive, double number)
    {
        JSONNode? node = JSONNode.Parse(text);
        Assert.Equal(whole, node.AsInt);
        Assert.Equal(positive, node.AsUInt);
        Assert.Equal(number, node.AsDouble);
    }

    [Fact]
    public void MissingJsonValuesReadAsDefaults()
    {
        JSONNode json = JSONNode.Parse("{\"a\":1,\"a\":2}")!;
        Assert.Equal(2, json["a"].AsInt);
        Assert.Equal(0, json["b"].AsInt);
        Assert.False(json["b"].AsBool);
        Assert.Equal("", json["b"].AsText);
        Assert.Empty(json["b"].AsArray);
        Assert.Null(json["a"]!["deeper"]);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(" ")]
    [InlineData("null")]
    [InlineData("<html>")]
    [InlineData("{\"a\":1")]
    [InlineData("{\"a\":1} more")]
    [InlineData("\"\\ud800\"")]
    [InlineData("{'a':1}")]
    public void InvalidJsonParsesAsNull(string? text) => Assert.Null(JSONNode.Parse(text));

    [Fact]
    public void DeeplyNestedJsonIsRefused() => Assert.Null(JSONNode.Parse(new string('[', 100_000)));
}
