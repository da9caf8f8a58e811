using Network;
using Zorvik.GameManagement;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

public sealed class NetworkManagerTests : NetTest
{
    [Fact]
    public void SecondNetworkManagerDoesNotReplaceTheFirst()
    {
        string secret = Client.AuthSecret!;
        new SceneObject("Second").AddComponent<TestManager>();
        Assert.Equal(secret, Client.AuthSecret);
        Assert.Same(Manager, INetworkManager.Instance);

        EngineObject.DestroyNow(Manager);
        Assert.False(INetworkManager.HasInstance);
        Assert.Null(INetworkManager.Instance);
        ExpectError("An instance of \"INetworkManager\" is needed in the scene, but there is none.");
    }

    [Fact]
    public void NetworkClientUsesTheTimeoutsOfItsManager()
    {
        Assert.Equal(5f, Client.RequestTimeOutShort);
        Assert.Equal(10f, Client.RequestTimeOutNormal);
        Assert.Equal(20f, Client.RequestTimeOutLong);
        Manager.RequestTimeOutLong = 30f;
        Assert.Equal((30f, 10f), (Client.RequestTimeOutLong, Client.RequestTimeOutNormal));
        Assert.False(Manager.NetworkDebugMode);
        Logger.EnableFileLog = true;
        Assert.True(Manager.NetworkDebugMode);
        Logger.EnableFileLog = false;
    }

    [Fact]
    public void NetworkServicesAreFoundByTheirExactType()
    {
        Assert.NotNull(INetworkManager.GetNetworkService<TestService>());
        Assert.Null(INetworkManager.GetNetworkService<HttpRequestManager>());

        var alone = new HttpRequestManager();
        HttpRequest request = alone.CreateRequest<QuorHttpRestRequestPool>();
        ExpectError("HttpClient is null. Did you forget to call SetupRequestManager.");
        ExpectError("HttpErrorHandler is null. Did you forget to call SetupRequestManager.");
        alone.DestroyRequest(request);
        alone.DestroyRequest(request);
        ExpectError("Cannot destroy a request which is not in pending list.");
    }

    [Fact]
    public void ServerInfoContextShowsTheServerSettings()
    {
        var settings = DataAsset.Create<ServerSettings>();
        var servers = new QuorServerInfoGameContext(null!);
        servers.OnDebugGUI();
        Assert.Null(Scenes.FindObject("Versions"));
        servers.ServerSettings = settings;
        servers.OnDebugGUI();
        servers.OnDebugGUI();
        var label = Scenes.FindObject("Versions")!.GetComponent<Label>()!;
        Assert.Equal($"Client version : {settings.ClientVersion}\nServer version : {settings.ServerVersion}", label.Text);

        servers.SetNetworkProfile(defaultServer: false, saveInPref: false);
        Assert.False(StoredPrefsHelper.HasKey(IServerInfoGameContext.DEFAULT_SERVER_PLAYER_PREFS_KEY));
        Assert.False(Manager.IsSelectedProfileDefault());
        EngineObject.DestroyNow(Manager);
        var other = new SceneObject("Other").AddComponent<KivoNetworkManager>();
        Assert.Throws<InvalidCastException>(() => servers.SetNetworkProfile(defaultServer: true, saveInPref: true));
        Assert.True(StoredPrefsHelper.HasKey(IServerInfoGameContext.DEFAULT_SERVER_PLAYER_PREFS_KEY));
        EngineObject.DestroyNow(other);
    }

    [Fact]
    public void FallbackServerStaysSelectedWhenTheDefaultIsRequested()
    {
        Manager.FallbackServerProfile.QuorDefaultRestApiUrl = "https://other.invalid";
        Assert.Equal(QuorNetworkManager.ServerNames[0], INetworkManager.CurrentServerName);
        Manager.SetNetworkServerProfile(true);
        Assert.True(Manager.IsSelectedProfileDefault());
        Manager.SetNetworkServerProfile(false);
        Manager.SetNetworkServerProfile(true);
        Assert.False(Manager.IsSelectedProfileDefault());
        Assert.Equal("https://other.invalid", Client.BaseEndPoint);
        Assert.Equal("https://other.invalid", INetworkManager.CurrentServerName);

        Assert.False(Manager.AllowOfflineMode);
        DunvikDebugManager.Instance.DebugSettings._forceOfflineMode = true;
        Assert.True(Manager.AllowOfflineMode);
        Assert.Equal("http://127.0.0.1:8888", Manager.QuorDefaultRestApiUrl);
    }

    [Fact]
    public void ButtonTogglesTheHttpStatistics()
    {
        var overlay = new SceneObject("Figures").AddComponent<HttpStatsUI>();
        StepFrames(2);
        Label label = overlay.SceneObject.GetComponentsInChildren<Label>(includeInactive: true)[1];
        Assert.True(label.Enabled);
        Assert.StartsWith("TotalRequestCount = 0", label.Text);
        overlay.SceneObject.GetComponentsInChildren<Button>(includeInactive: true)[0].Clicked.Invoke();
        StepFrames(1);
        Assert.False(label.Enabled);
    }
}
