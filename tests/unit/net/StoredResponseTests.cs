using Zorvik.Assets.Catalogs;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>Tests which responses the services store, so that a repeated request doesn't count twice.</summary>
public sealed class StoredResponseTests() : SignedInTest(ServiceRules.BuildRules())
{
    private const string EventKey = "addLogin";

    /// <summary>The player's own data doesn't change, only a table.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void RepeatedRequestChangesATableOnceAndARefusedOneNever(bool isRefused, long rows)
    {
        Service.On(EventKey, request =>
        {
            request.Links.AddLogin(request.Account);
            return isRefused ? request.Refuse(EventKey) : [];
        });
        for (int i = 0; i < 2; i++)
            Assert.Equal(!isRefused, SendRequest(new AddLoginRequest("same")));
        Assert.Equal(rows, CountRows("logins"));
    }

    /// <summary>Refreshing the player's data also enters their points on the best league's board.</summary>
    [Fact]
    public void ResponsesToRequestsThatChangeNothingAreNotStored()
    {
        Change(static player => player["ranking"]!["leagueTier"] = 0);
        long stored = CountRows("answers");
        Assert.Equal(1, CountRows("scores"));
        Assert.True(SendRequest(new GSUpdatePlayerProfileRequest(Player, null)));
        Assert.Equal(stored, CountRows("answers"));
    }

    private long CountRows(string table) =>
        Service.RunTransaction((database, _) => ((long)database.Row($"SELECT count(*) FROM {table}")![0], false));

    private sealed class AddLoginRequest(string id) : IGSRequest(id)
    {
        public override HttpTimeOut Timeout => HttpTimeOut.Short;

        protected override void SendRequest() => SendEvent(EventKey);
    }
}
