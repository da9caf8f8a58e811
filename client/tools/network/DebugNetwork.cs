using System.Text;
using Ads;
using Network;
using Purchase;
using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Network;
using static Network.QuorHttpRestRequest;
using ProfileFlag = QuorPlayerProfile.ProfileFlag;

/// <summary>For developers: sends server requests for the career on the world map, and logs the responses.</summary>
public sealed class DebugNetwork : DebugPanel
{
    private const string League = QuorServer.EndPoints.LeagueEndPoint;

    /// <summary>Number of test requests. Higher than 100, because the counter in their time stamps restarts after 100 requests.</summary>
    private const int SignedRequests = 105;

    // Event, race and car of the row that is added to a leaderboard for testing.
    private const int TestedEvent = 3697;
    private const int TestedRace = 3695;
    private const int TestedVehicle = 26;

    private static readonly TimeSpan _beforeReset = TimeSpan.FromSeconds(10);

    [Authored]
    internal string profanityTest = "";

    private static QuorServerService? Server
    {
        get
        {
            if (!INetworkManager.HasInstance)
                return null;
            // The game doesn't use this service itself, so it may have to be created.
            if (INetworkManager.GetNetworkService<QuorServerService>() is null)
                INetworkManager.Instance.CreateService<QuorServerService>();
            return INetworkManager.GetNetworkService<QuorServerService>();
        }
    }

    /// <summary>Sends many signed requests, each to its own address below the league's endpoint.</summary>
    public void TimeStampTest()
    {
        if (Server is not { } server)
            return;
        string root = $"{INetworkManager.Instance.HttpClient?.BaseEndPoint}{League}/";
        for (int i = 1; i <= SignedRequests; i++)
            server.PerformCustomServerRequest(root, $"{i}", Security.Sign, callback: null);
    }

    /// <summary>Creates a request to activate the league, and cancels it before it is sent.</summary>
    public void CancelRequest() =>
        WithCareer(static career =>
        {
            career.MapProfile.LeagueProfile._Active = false;
            CareerConnection
                .Find<QuorEventService>()
                ?.PerformActivateLeague(
                    career,
                    static isSuccess => Log.Info($"State : {isSuccess}"),
                    requestEmitter: new DebugRequestEmitter()
                );
        });

    public void CustomRequest() => SendLeagueRequest("", post: true);

    public void ForceFinishLeagues() => SendLeagueRequest("?Action=ForceFinish", post: false);

    public void SuppressSeason() => SendLeagueRequest("?Action=SuppressSeason", post: false);

    public void ProfanityRequest() =>
        ProfanityManager.CheckProfanity(profanityTest, static isFound =>
            Logger.Log(nameof(DebugNetwork), $"Profanity Request : {isFound}")
        );

    /// <summary>Uploads the profile and requests events and rewards in a single request.</summary>
    public void PoolRequest() =>
        WithCareer(static career =>
        {
            if ((INetworkManager.Instance as QuorNetworkManager)?.CreateRequestPool(requestEmitter: null) is not { } pool)
                return;
            CareerConnection
                .Find<QuorPlayerProfileService>()
                ?.PerformUploadPlayerProfile(career, ignoreDirty: false, callback: null, requestPool: pool);
            CareerConnection.Find<QuorEventService>()?.PerformGetAvailableEvents(career, callback: null, requestPool: pool);
            CareerConnection.Find<QuorRewardService>()?.PerformGetRewards(career, callback: null, requestPool: pool);
            pool.PerformPool();
        });

    public void GetEventBoard(int eventId) =>
        LeaderBoardManager.TryGetInstance?.GetEventBoardAsync(
            eventId,
            $"{GameManager.DunvikGameModes.TimeAttack}",
            new IBoardAsyncCallback(
                static (isSuccess, board, _, _) =>
                {
                    if (!isSuccess || board is null)
                        return;
                    LogAnswer($"{board}");
                    LogAnswer($"{(board as EventBoard)?.GetRankingBoard()}");
                },
                null,
                null
            ),
            IBoard.BoardType.EventClassic
        );

    public void GetRankingBoard()
    {
        if (MapElementCatalog.Current is not { } map)
            return;
        LeaderBoardManager.TryGetInstance?.GetGlobalRankingBoardAsync(
            map.GetAvailablesEventIds(),
            new RankingBoardAsyncCallback(
                static (isSuccess, board, _, _) =>
                {
                    if (isSuccess)
                        LogAnswer($"{board}");
                }
            )
        );
    }

    /// <summary>Deletes the given parts of the player's data and signs the player out.</summary>
    public void ResetProfile(ProfileFlag profiles) =>
        WithCareer(career =>
            CareerConnection
                .Find<QuorPlayerProfileService>()
                ?.PerformResetPlayerProfile(
                    career,
                    profiles,
                    logoutOnSuccess: true,
                    static isSuccess =>
                    {
                        if (isSuccess)
                            LogAnswer("Profile reseted");
                        else
                            Log.Warning($"[{nameof(DebugNetwork)}] Fail to reset profile");
                    },
                    _beforeReset
                )
        );

    /// <summary>Adds a sample time of the player to the boards of an event, and marks the boards as outdated.</summary>
    public void DiscardLeaderboard(int eventId, int raceId) =>
        WithCareer(career =>
            LeaderBoardManager.TryGetInstance?.DiscardLeaderboard(
                eventId,
                raceId,
                new RankFieldRace(career.ServerUID, career.Nickname, 15f, TestedVehicle, 0f, "FR", "", SocialType.Dunvik, 0)
            )
        );

    public void OnPurchaseResponse(bool isSuccess, ConsumablesDictionary? wallets, List<RewardList>? rewards) =>
        Describe("Purchase", isSuccess, wallets, rewards ?? []);

    public void OnTerminatePurchaseResponse(bool isSuccess, ConsumablesDictionary? wallets, List<RewardList>? rewards) =>
        Describe("Terminate Purchase", isSuccess, wallets, rewards ?? []);

    public void OnCancelPurchaseResponse(bool isSuccess, ConsumablesDictionary? wallets) =>
        Describe("Cancel Purchase", isSuccess, wallets, rewards: null);

    protected override void OnFirstFrame() => AdsManager.InitializeManager();

    private protected override void Fill(DeveloperWindow window)
    {
        window.Buttons(2, ("Custom", SendTimeRatios), ("Integrate ghost into LB", () => DiscardLeaderboard(TestedEvent, TestedRace)));
        window.Buttons(
            3,
            ("Many signed requests", TimeStampTest),
            ("Request taken back", CancelRequest),
            ("Pool", PoolRequest),
            ("League: post", CustomRequest),
            ("League: finish", ForceFinishLeagues),
            ("League: no season", SuppressSeason)
        );
        TextField text = window.Fields(("Text", profanityTest))[0];
        text.Changed.AddListener(changed => profanityTest = changed);
        window.Buttons(("Bad words?", ProfanityRequest));
        TextField board = window.Fields(("Event", $"{TestedEvent}"))[0];
        window.Buttons(("Board of the event", () => GetEventBoard(DeveloperWindow.ReadNumber(board))), ("Own places", GetRankingBoard));
        var parts = new DebugComboBox("Reset a part of the career", Enum.GetNames<ProfileFlag>()) { SelectedItemIndex = -1 };
        parts.Selection += chosen =>
        {
            ResetProfile(Enum.Parse<ProfileFlag>(chosen.ButtonContent));
            chosen.SelectedItemIndex = -1;
        };
        window.Choice(parts);
    }

    private static void LogAnswer(string answer) => Log.Info($"[{nameof(DebugNetwork)}] {answer}");

    private static void SendLeagueRequest(string question, bool post) =>
        Server?.PerformCustomServerRequest(League + question, post, Security.None, callback: null);

    private static void SendTimeRatios() =>
        WithCareer(static career =>
        {
            career.AutoLevelProfile.TimeRatios = [0.1f, 0.2f, 0.3f, 0.4f];
            CareerConnection.Find<QuorPlayerProfileService>()?.PerformUploadPlayerProfile(career, ignoreDirty: false, callback: null);
        });

    /// <summary>Calls the action with the career's profile. Signs in first if necessary.</summary>
    private static void WithCareer(Action<QuorPlayerProfile> use) =>
        CareerConnection.WithCareer(career =>
        {
            if (career is null)
                Logger.LogError(nameof(DebugNetwork), "Player profile cast failed");
            else
                use(career);
        });

    private static void Describe(string purchase, bool isSuccess, ConsumablesDictionary? wallets, List<RewardList>? rewards)
    {
        if (!isSuccess)
        {
            Logger.LogError(nameof(DebugNetwork), $"{purchase} Fail");
            return;
        }
        var text = new StringBuilder("Wallets : \n");
        foreach ((Consumable currency, float amount) in wallets ?? [])
            text.Append($"{currency} : {amount}\n");
        if (rewards is not null)
            text.Append("Rewards : \n").AppendJoin("", rewards.Select(static list => $"{list}\n"));
        Logger.Log(nameof(DebugNetwork), $"{purchase} Success : \n{text}");
    }
}
