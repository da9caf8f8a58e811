using Social;
using SocialGameplay;
using Zorvik.Common.Player;
using Zorvik.Network;
using Zorvik.Tests.Social;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>Tests the banners about the servers, and the substitute name of players who have no name.</summary>
public sealed class ConnectionBannerTests : ShippedGameTest
{
    private static GSReconnectionIndicator Banners => GSManager.Instance._reconnectionIndicator!;

    [Fact]
    public void BannersShowReconnectionAndTheTimeUntilMaintenance()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Assert.NotNull(GSManager.Instance._reconnectionIndicator);
        Assert.NotNull(Banners._canvas);
        Assert.False(Banners._canvas.Enabled);
        UiRect connection = Banners._reconnectionGraphics;
        Assert.Equal(0f, connection.AnchorMax.X);
        Banners.ShowReconnection();
        Await(() => connection.AnchorMax.X > 0.3f, "the banner");
        Assert.True(Banners._canvas.Enabled);
        // Reconnecting only takes a frame here.
        GSManager.Instance.Reboot(clearRequestPool: false);
        Await(() => GSManager.Instance.IsConnected && !Banners._canvas.Enabled, "the connection");
        Assert.Equal(0f, connection.AnchorMax.X);

        Manager.PlayerProfile!.NextMaintenanceDateUTC = ZorvikTime.UtcNow.AddMinutes(90.0).AddSeconds(0.9);
        Banners.OnGameModeStarted(Manager.CurrentGameMode);
        Await(() => Banners._maintenanceGraphics.AnchorMax.X == 1f, "the announcement");
        string first = Banners._maintenanceLocalizedText.Label!.Text;
        Assert.Contains("01:30:00", first);
        StepFrames(150);
        Assert.NotEqual(first, Banners._maintenanceLocalizedText.Label.Text);
        Banners.OnGameModeStopped(Manager.CurrentGameMode);
        Await(() => !Banners._canvas.Enabled, "the end");
    }

    [Fact]
    public void PlayerWithoutANameGetsTheOneOfTheirSocialNetwork()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        string substitute = Manager.PlayerProfile!.SubstituteNickname;
        Assert.NotEqual("", substitute);
        // The player keeps the substitute name at the next launch.
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        IPlayerProfile player = Manager.PlayerProfile;
        Assert.Equal(substitute, player.SubstituteNickname);
        player.Nickname = "";
        Assert.Equal(player.SubstituteNickname, NicknameManager.Instance.RetrieveProfileName(player));
        var heard = new List<string>();
        NicknameManager.Instance.NicknameChanged += heard.Add;
        foreach (string name in new[] { "{Ada\\\"} Mary Stone", "Other" })
        {
            TestNetwork network = TestNetwork.Use();
            network.IsSignedIn = true;
            network.Responses["GET /me"] = $$"""{"id":"7","name":"{{name}}"}""";
            SharingAccountManager.Instance._allowedSocialTypes = [];
            SocialGameplayManager.Instance.InitializeManager();
            StepFrames(120);
            SocialManager.GetSocialAPI<FacebookAPI>()!.Close();
            StepFrames(10);
        }
        Assert.Equal("Ada'", Assert.Single(heard));
        Assert.Equal("Ada'", NicknameManager.Instance.RetrieveOwnName());
        Assert.Equal("Player 1", NicknameManager.Instance.RetrieveLocalMultiplayerNickname(0));
    }
}
