/*
 * Checks the names of parameters in server messages: their short codes, their uniqueness and the
 * way back to readable text. Server.CompressParameters is static and decides which form Value
 * returns, so tests switch it on when needed and Dispose switches it off after each test.
 */
using Zorvik.Kivo.Network;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

public class ServerNamesTests : IDisposable
{
    public void Dispose()
    {
        Server.CompressParameters = false;
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void CompressParametersReplacesServerNamesWithShortCodes()
    {
        // A parameter made from a name alone keeps that name even when compression is on.
        var single = new Server.Parameter("onlyName");
        Assert.Equal("items", QuorServer.Parameters.Items.Value);
        Server.CompressParameters = true;
        Assert.Equal("0x131", QuorServer.Parameters.Items.Value);
        Assert.Equal("onlyName", single.Value);
    }

    [Fact]
    public void QuorServerParametersHaveDistinctShortCodes()
    {
        Assert.Same(Server.Parameters.FileName, QuorServer.Parameters.FileName);
        Assert.Same(Server.Parameters.Parameter, QuorServer.Parameters.Parameter);

        Server.CompressParameters = true;
        var codes = typeof(QuorServer.Parameters).GetFields().Select(field => ((Server.Parameter)field.GetValue(null)!).Value).ToList();
        Assert.Equal(codes.Count, codes.Distinct().Count());
    }

    /// <summary>The names in one nested class can be keys of the same JSON object, so they must be different.</summary>
    [Fact]
    public void KivoServerParametersAreDistinctInEachGroup()
    {
        foreach (Type domain in typeof(KivoServer.Parameters).GetNestedTypes())
            Assert.Distinct(domain.GetFields().Select(field => ((Server.Parameter)field.GetValue(null)!).Value));
        Assert.Equal("serverTime", KivoServer.Parameters.Time.ServerTime.Value);
        Assert.Equal("UID", KivoServer.Parameters.UID.Value);
        Assert.Equal("dailyMissionsCooldownTick", KivoServer.Parameters.Missions.DailyMissionsCooldownTicks.Value);
    }

    [Fact]
    public void MakeReadableReplacesOnlyQuotedShortCodes()
    {
        // Reading the field runs the static initializer, so the code 0x131 exists before
        // MakeReadable has to translate it. An unquoted 0x131 and a 0x18 inside a longer text must
        // stay as they are.
        _ = QuorServer.Parameters.Items.Value;
        Assert.Equal(
            "{\"compressed\":\"0x18 0x18\",\"items\":0x131}",
            Server.Parameter.MakeReadable("{\"0x18\":\"0x18 0x18\",\"0x131\":0x131}")
        );
    }
}
