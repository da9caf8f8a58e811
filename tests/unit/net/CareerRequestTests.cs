using System.Text.Json.Nodes;
using Network;
using Purchase;
using QuorProfile;
using SeasonalContent;
using Social;
using Zorvik.Common.Player;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.Servers;
using Achievement = Zorvik.Achievements.Achievement;

namespace Zorvik.Tests.Net;

/// <summary>Tests the requests to the career's services. A fake server returns the response that the test sets.</summary>
public sealed class CareerRequestTests : NetTest
{
    private readonly QuorPlayerProfile _player = new()
    {
        AuthLogin = "me",
        IsDefaultProfile = false,
        _State = SigninState.Signed,
    };
    private readonly List<string> _requests = [];
    private string _response = "{}";
    private uint _refusal;

    public CareerRequestTests()
    {
        string[] paths =
        [
            "/Users",
            "/VehiclesServlet",
            "/PerfShopServlet",
            "/PurchaseServlet",
            "/AchievementsServlet",
            "/seasonalEvent",
            "/AdminFunctions",
            "/catalogs",
            "/EventServlet",
            "/pictures",
        ];
        foreach (string path in paths)
        {
            Services.Add(path, request =>
            {
                _requests.Add($"{request.Path} {request.Fields.GetValueOrDefault("Parameters", "")}".TrimEnd());
                ServiceReply reply = _refusal == 0 ? ServiceReply.Text(_response) : ServiceReply.Refusal(_refusal);
                return reply with { Cookies = new() { ["authToken"] = "t" } };
            });
        }
        Client.BaseEndPoint = Root;
        Client.AuthLogin = "me";
        Client.AuthToken = "t";
        foreach (NetworkServiceType type in Enum.GetValues<NetworkServiceType>())
            if (type is not (NetworkServiceType.None or NetworkServiceType.ServerInfoService))
                NetworkServiceTypes.Create(Manager, type);
    }

    public override void Dispose()
    {
        ClearErrors();
        base.Dispose();
    }

    private T Find<T>()
        where T : HttpRequestManager => Manager.GetService<T>()!;

    private T GetResponse<T>(string answer, Action<Action<T>> ask, uint refusal = 0)
    {
        _response = answer.Replace('\'', '"');
        _refusal = refusal;
        var heard = new List<T>();
        ask(heard.Add);
        StepUntil(() => heard.Count > 0);
        StepFrames(2);
        Assert.All(Manager.NetworkServices, static service => Assert.Empty(service.PendingRequests));
        return Assert.Single(heard);
    }

    [Fact]
    public void FailedPurchaseRequestLeavesTheProfileUnchanged()
    {
        var service = Find<QuorPurchaseService>();
        var engine = new StoreDescription { _uniqueID = "engine", _instantRewards = true };
        QuorPurchaseContext[] contexts = [new Named(engine, "first")];
        const string response =
            "{'wallets': {'currencies': [{'currency': 'ResourcePoint', 'value': 70}]}, "
            + "'rewards': [{'UID': 1, 'deliveryType': 'Purchase', 'item': 'engine', 'context': '', 'rewards': [{'type': 'ResourcePoint', 'value': 5}], 'items': []}]}";
        Assert.Equal((true, 70f, 0), GetResponse<(bool, float, int)>(response, Purchase));
        Assert.Equal(5f, _player.WalletProfile.ResourcePoints);
        Assert.StartsWith("/PurchaseServlet/Purchase {\"items\":[{\"context\":\"first\",\"item\":\"engine\"", _requests[0]);

        // A failed request changes nothing in the profile.
        Assert.False(GetResponse<bool>("", heard => service.PerformPurchase(contexts, _player, (success, _, _) => heard(success)), 500));
        Assert.Empty(_player.PurchasedContexts);
        var earlier = new QuorPurchasedContextProfile { Item = "engine", Context = "first" };
        _player.AddPurchasedContext(earlier);
        Assert.False(GetResponse<bool>("no JSON", Cancel));
        Assert.Same(earlier, Assert.Single(_player.PurchasedContexts));
        Assert.False(GetResponse<bool>("", Terminate, 500));
        Assert.False(earlier.Done);
        Assert.True(GetResponse<bool>("{}", Terminate));
        Assert.True(earlier.Done);
        Assert.Contains("\"speedUpRatio\":\"0.25\"", _requests[^1]);

        void Purchase(Action<(bool, float, int)> heard) =>
            service.PerformPurchase(contexts, _player, (success, wallet, rewards) =>
                heard((success, wallet.GetValueOrDefault(Consumable.ResourcePoint), rewards.Count))
            );

        void Cancel(Action<bool> heard) => service.PerformCancelPurchase(contexts, _player, (success, _) => heard(success));

        void Terminate(Action<bool> heard) => service.PerformTerminatePurchase(contexts, 0.25f, _player, (success, _, _) => heard(success));
    }

    [Fact]
    public void FailedUploadLeavesTheProfileDirty()
    {
        var service = Find<QuorPlayerProfileService>();
        _player.InventoryProfile.AddInventoryItem(new QuorInventoryItem("paint", "", default, InventorySource.Purchase, ""));
        Assert.False(GetResponse<bool>("", heard => service.PerformUploadPlayerInventory(_player, ignoreDirty: false, heard), 500));
        Assert.True(_player.InventoryProfile.IsDirty());
        Assert.True(GetResponse<bool>("", heard => service.PerformUploadPlayerInventory(_player, ignoreDirty: false, heard)));
        Assert.False(_player.InventoryProfile.IsDirty());

        // The profile changes during the upload.
        _player.LastSelectedVehicleId = 3;
        Assert.True(GetResponse<bool>("", UploadAndChangeVehicle));
        Assert.True(_player.IsProfileDirty());
        Assert.True(GetResponse<bool>("", heard => service.PerformUploadPlayerProfile(_player, ignoreDirty: false, heard)));
        Assert.False(_player.IsProfileDirty());
        int requests = _requests.Count;
        Assert.True(GetResponse<bool>("", heard => service.PerformUploadPlayerProfile(_player, ignoreDirty: false, heard)));
        Assert.Equal(requests, _requests.Count);

        // The stored preferences are only deleted if the reset succeeds.
        StoredPrefsHelper.SetInt("seen", 1);
        Assert.False(GetResponse<bool>("", ResetVehicles, 500));
        Assert.True(StoredPrefsHelper.HasKey("seen"));
        Assert.True(
            GetResponse<bool>("", heard => service.PerformResetPlayerProfile(_player, (QuorPlayerProfile.ProfileFlag)6, false, heard))
        );
        Assert.False(StoredPrefsHelper.HasKey("seen"));
        Assert.Equal("/Users/ResetPlayerProfile {\"profiles\":\"6\"}", _requests[^1]);

        void UploadAndChangeVehicle(Action<bool> heard)
        {
            service.PerformUploadPlayerProfile(_player, ignoreDirty: false, heard);
            _player.LastSelectedVehicleId = 4;
        }

        void ResetVehicles(Action<bool> heard) =>
            service.PerformResetPlayerProfile(_player, QuorPlayerProfile.ProfileFlag.Vehicle, false, heard);
    }

    [Fact]
    public void SocialRequestsReadFriendsNamesAndPictures()
    {
        var service = Find<QuorPlayerProfileService>();
        Friend[] friends = [new(SocialType.Facebook, "", "1", "Ada"), new(SocialType.Facebook, "", "2", "Ben")];
        (string, string) found = GetResponse<(string, string)>(
            """
            {'friends': [{'userId': '2', 'socialApi': 'Facebook', 'connected': 'true'}, {'userId': '9', 'socialApi': 'Facebook', 'connected': 'true'},
             {'userId': '1', 'socialApi': 'facebook', 'connected': 'false'}, {'userId': '1', 'socialApi': 'Nobody', 'connected': 'true'}]}
            """,
            GetConnectedFriends
        );
        Assert.Equal(("Ben", "Ada"), found);
        List<PlayerNickname> nicknames = GetResponse<List<PlayerNickname>>(
            """
            {'profiles': [{'socialApi': 'Facebook', 'userId': '1', 'nickname': 'Cleo', 'substituteNickname': ''}, {'socialApi': 'Nobody', 'userId': '1', 'nickname': 'X', 'substituteNickname': ''}]}
            """,
            GetNicknames
        );
        Assert.Equal(["Cleo"], nicknames.Select(static each => each.Nickname));
        QuorSocialStatus? current = GetResponse<QuorSocialStatus?>(
            "{'state': 'Free', 'socialApi': 'Facebook', 'userId': '1'}",
            CheckStatus
        );
        Assert.IsType<QuorSocialStatusFree>(current);

        // Pictures are only loaded from the services.
        Assert.Equal((true, true), Ask(""));
        Assert.Equal((false, true), Ask("http://192.168.0.1/admin"));
        Assert.Equal((true, true), Ask($"{Root}/pictures/1"));
        Assert.Equal(("/pictures/1", ""), (_requests[^1], _player.AvatarUrl));

        void GetConnectedFriends(Action<(string, string)> heard) =>
            service.PerformGetConnectedFriends(_player, friends, (_, play, others) => heard((JoinNames(play!), JoinNames(others!))));

        static string JoinNames(IEnumerable<Friend> friends) => string.Join(' ', friends.Select(static friend => friend.Name));

        void GetNicknames(Action<List<PlayerNickname>> heard) =>
            service.PerformGetNicknames(_player, [new PlayerNickname(SocialType.Facebook, "1")], (_, names) => heard(names));

        void CheckStatus(Action<QuorSocialStatus?> heard) =>
            service.PerformCheckSocialStatus(_player, SocialType.Facebook, "1", (_, status) => heard(status));

        (bool, bool) Ask(string link) =>
            GetResponse<(bool, bool)>($"{{'image': '{link}'}}", heard =>
                service.PerformDownloadPlayerImage("p2", _player, (success, image) => heard((success, image == null)))
            );
    }

    [Fact]
    public void AchievementAndAdminRequestsSendTheirData()
    {
        _player.Achievements.Add(new Zorvik.Achievements.QuorAchievementProfile { UID = "fast" });
        const string lists =
            "{'rewards': [{'UID': 1, 'deliveryType': 'Achievement', 'rewards': []}, {'UID': 2, 'deliveryType': 'Achievement', 'rewards': []}]}";
        var achievements = Find<QuorAchievementService>();
        RewardList? reward = GetResponse<RewardList?>(lists, Unlock);
        Assert.Equal(2, reward!.UniqueId);
        Assert.True(_player.IsAchievementUnlocked("fast"));
        string[] unlock = _requests[^1].Split(' ', 2);
        Assert.Equal("/AchievementsServlet/UnlockAchievement", unlock[0]);
        // The order of the keys varies.
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse("""{"achievement":"fast","platform":"Android"}"""), JsonNode.Parse(unlock[1])));
        Assert.False(
            GetResponse<bool>("", heard => achievements.PerformUnlockAchievement(null, _player, (success, _, _) => heard(success)))
        );

        _player._State = SigninState.NotSigned;
        var catalog = new JSONClass { ["zones"] = new JSONArray() };
        var tools = Find<QuorGameElementService>();
        Assert.True(GetResponse<bool>("no JSON", heard => tools.PerformUploadGameElements(catalog, heard)));
        Assert.True(GetResponse<bool>("", heard => tools.PerformUploadVehicless(catalog, heard)));
        Assert.False(GetResponse<bool>("", heard => tools.PerformUploadBuildings(catalog, heard), 500));
        Assert.Equal(
            [
                "/catalogs/SynchronizeMapElement {\"zones\":[]}",
                "/AdminFunctions/AdminUploadVehicles {\"zones\":[]}",
                "/AdminFunctions/AdminUploadBuildings {\"zones\":[]}",
            ],
            _requests[^3..]
        );
        // Without a sign-in the request fails, and nothing is sent.
        Assert.False(GetResponse<bool>("", heard => Find<QuorEventService>().PerformDiscoverZone(1, true, _player, heard)));
        Assert.Equal(3, _requests.Count(static line => line.Contains("zones")));

        void Unlock(Action<RewardList?> heard) =>
            achievements.PerformUnlockAchievement(new Achievement { CommonId = "fast" }, _player, (_, _, rewards) => heard(rewards));
    }

    [Theory]
    [InlineData("{'ticket': '5'}", true, 5, "0001-01-01")]
    [InlineData("{}", true, 0, "0001-01-01")]
    [InlineData("{'ticket': 'five'}", false, 0, "0001-01-01")]
    [InlineData("{'ticket': 2, 'lastTicketsRefilledDate': '01-05-2027 00:00:00.000'}", true, 2, "2027-05-01")]
    [InlineData("{'lastTicketsRefilledDate': 'yesterday'}", true, 0, "1970-01-01")]
    public void ESportsTicketRefillIsRequestedOnlyDuringTheEvent(string answer, bool isRead, int tickets, string date)
    {
        var contest = new Contest();
        Assert.Equal([false, 0], Ask("{'ticket': 5}")[..2]);
        Assert.Empty(_requests);
        contest.AgentOngoing.Start(contest, _player);
        Assert.Equal([isRead, tickets, DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture)], Ask(answer));
        Assert.Equal("/seasonalEvent/TimerRefillESportTickets {\"seasonalContentDescriptionUID\":\"7\"}", Assert.Single(_requests));

        object[] Ask(string response) =>
            GetResponse<object[]>(response, heard =>
                Find<QuorSeasonalService>()
                    .PerformUpdateRefillESportsTickets(contest, (success, count, last) => heard([success, count, last]))
            );
    }

    [Fact]
    public void ESportsProfileRequestFailsWithoutACareer()
    {
        var service = Find<QuorSeasonalService>();
        Assert.False(GetResponse<bool>("{'type': 'GpEventProfile'}", GetProfile));
        ExpectError("Player profile cast failed");
        Assert.StartsWith("/seasonalEvent/GetESportProfile", Assert.Single(_requests));
        Assert.False(GetResponse<bool>("", heard => service.PerformGetESportsProfile(null, (success, _) => heard(success))));

        void GetProfile(Action<bool> heard) =>
            service.PerformGetESportsProfile(new Contest(), (success, profile) => heard(success || profile is not null));
    }

    [Theory]
    [InlineData("{'availableEvents': {'pve': [], 'pvp': [], 'leagues': {}}}", "pve pvp")]
    [InlineData("{'availableEvents': {}, 'dailyEvents': []}", "daily")]
    [InlineData("{'pve': [], 'dailyEvents': 3}", "daily")]
    [InlineData("no JSON", "")]
    public void AvailableEventsOfEachKindAreReadSeparately(string answer, string read)
    {
        var service = Find<QuorEventService>();
        _player.MapProfile.AddZone(new QuorZoneProfile(4, 4));
        (string Name, Action<Action<bool>> Ask)[] parts =
        [
            ("all", heard => service.PerformGetAvailableEvents(_player, heard)),
            ("league", heard => service.PerformGetAvailableLeagueEvents(_player, heard)),
            ("pvp", heard => service.PerformGetAvailablePVPEvents(_player, heard)),
            ("daily", heard => service.PerformGetAvailableDailyEvents(_player, heard)),
        ];
        bool isPveRead = GetResponse<bool>(answer, heard => service.PerformGetAvailablePVEEvents(_player, heard));
        // Zones that the player has opened stay open.
        Assert.Single(_player.MapProfile.Zones);
        List<string> found = isPveRead ? ["pve"] : [];
        foreach ((string name, Action<Action<bool>> ask) in parts)
            if (GetResponse(answer, ask))
                found.Add(name);
        Assert.Equal(read, string.Join(' ', found));
        Assert.Contains("\"utcOffset\":", _requests[0]);
    }

    [Theory]
    [InlineData(PushMessagingStatus.Available, true)]
    [InlineData(PushMessagingStatus.UnavailableMissing, false)]
    public void PushMessagingConnectsIfTheServiceIsAvailable(PushMessagingStatus status, bool isConnected)
    {
        var service = new Messages(status);
        PushMessagingManager.Service = service;
        var manager = new SceneObject("Messages").AddComponent<PushMessagingManager>();
        service.Send("device-1");
        Assert.Equal(isConnected, manager.IsAvailable);
        Assert.Equal(isConnected, manager.PushMessagingAppInstance is not null);
        Assert.Equal(isConnected, service.IsCollecting);
        if (!isConnected)
            ExpectError(nameof(PushMessagingStatus.UnavailableMissing));
        EngineObject.DestroyNow(manager.SceneObject);
        service.Send("device-2");
        Assert.False(manager.IsAvailable);
    }

    /// <summary>A contest that lists its ongoing phase. The base class always returns an empty list.</summary>
    private sealed class Contest() : ESportsEventDescription(7)
    {
        public override List<SeasonalContentAgent> GetAllAgents() => [AgentOngoing];
    }

    private sealed class Named(IPurchasable thing, string name) : QuorPurchaseContext(thing)
    {
        public override string GenerateContext() => name;
    }

    private sealed class Messages(PushMessagingStatus status) : IPushMessaging
    {
        public event Action<string>? TokenReceived;
        public event Action<PushMessage>? MessageReceived
        {
            add { }
            remove { }
        }

        public bool IsTokenRegisteredAtStart => true;
        public bool IsCollecting { get; private set; }
        public PushMessagingApp App { get; } = new("app", "key", "", "", "", "", "");

        public void CheckDependencies(Action<PushMessagingStatus> callback) => callback(status);

        public void CollectAnalytics() => IsCollecting = true;

        public void Send(string token) => TokenReceived?.Invoke(token);
    }
}
