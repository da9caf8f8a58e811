/*
 * Checks three services against replaced or minimal surroundings. For the help desk the shipped
 * game is launched and Desk takes the place of the platform, writing most calls as lines of text
 * that the test compares. The notification test puts a PushManager with its own settings on a new
 * object and reads back the stored counters. The location test uses Place, a location service
 * whose permission and state are fixed beforehand.
 */
using Jobs;
using Support;
using Zorvik.Kivo.Player;
using Zorvik.Notifications;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Social;

/// <summary>Help desks, requests to allow notifications, and the player's location.</summary>
public sealed class SupportTests : ShippedGameTest
{
    [Fact]
    public void HelpDeskReceivesOnlyThePublicPlayerId()
    {
        var desk = new Desk();
        Launch(termsAreAccepted: true);
        Await(() => SupportManager.TryGetInstance is not null, "the managers");
        // The platform is replaced as soon as the manager exists and before the main menu is
        // reached, so the desk also receives the install and login calls made on the way.
        SupportManager.Instance.SetPlatform(desk);
        AwaitMode(DunvikGameModes.MainMenu);
        KivoPlayerProfile player = KivoPlayerProfile.Current!;
        // Property lines are left out and repeated calls are merged, since only the kinds of calls
        // and the ID they carry matter here. Sorting makes the comparison independent of their
        // order.
        Assert.Equal(
            [$"install {player.ServerUID}", "language en", $"login {player.ServerUID}"],
            desk.Received.Where(static line => !line.StartsWith("set")).Distinct().Order()
        );
        Assert.Contains("set league_tier_classic=", string.Join(' ', desk.Received));
        // Covers the recorded property lines as well, not just the three above.
        Assert.DoesNotContain(desk.Received, line => line.Contains(player.AuthLogin));
        // ReadInbox offers three messages. Only the old one whose last argument is false is
        // deleted; the equally old "kept" and the recent "new" remain.
        Assert.Equal(["old"], desk.Deleted);

        // A change of the wallet is passed on without stepping a frame, and the amount is cut to a
        // whole number.
        player.WalletProfile.ApplyAdditiveCurrency(Consumable.ResourcePoint, 5f, default, silent: true);
        Assert.Equal($"set resource_points={(int)player.WalletProfile.ResourcePoints}", desk.Received[^1]);
        HelpShiftAPI way = SupportManager.GetSupportAPI<HelpShiftAPI>()!;
        // Neither of these two properties reaches the desk, so the resource points are still the
        // last line.
        way.AddCampaignsProperty("nickname", "Ada");
        way.AddCampaignsProperty(HelpShiftCampaignsKeys.VIP, 1.5);
        Assert.StartsWith("set resource_points", desk.Received[^1]);

        var counts = new List<int>();
        SupportGameplayManager.Instance.UpdateUnreadMessagesCount += counts.Add;
        // A repeated count raises no event: 2, 2, 3 arrives as 2, 3.
        foreach (int count in new[] { 2, 2, 3 })
            SupportGameplayManager.didReceiveUnreadMessagesCount(count);
        Assert.Equal([2, 3], counts);
        SupportManager.Instance.ShowSingleFAQ(HelpDeskSection.Recycle, showInBrowser: false);
        // Comes too soon after the page opened before it and is ignored, so the last line is still
        // that page.
        SupportManager.Instance.ShowFAQ(showInBrowser: false);
        Assert.Equal("page 319", desk.Received[^1]);
        SupportGameplayManager.ShowConversation();
        Assert.Equal("conversation", desk.Received[^1]);
        // Unlike SupportManager.ShowFAQ, this method opens the help desk without a minimum time between two calls.
        SupportGameplayManager.Instance.ShowFAQ();
        Assert.Equal("questions", desk.Received[^1]);
        // Reading the inbox now throws. The exception has to end up in the log and must not reach
        // the caller.
        desk.IsBroken = true;
        way.DeleteObsoleteMessages(0);
        ExpectError("half a message");
        ClearErrors();
    }

    /// <summary>Links to the operator's help site contain the player's language. An unknown language is replaced by English.</summary>
    [Theory]
    [InlineData("bra", HelpDeskSection.PrivacyPolicy, "/terms/pt-br#privacy")]
    [InlineData("zht", HelpDeskSection.TermsOfService, "/terms/cn")]
    [InlineData("bra", HelpDeskSection.Credits, "/a/kivo-racing/?s=credits&f=kivo-racing-legal-credits&l=pt_BR")]
    [InlineData("xyz", HelpDeskSection.Recycle, "/a/kivo-racing/?s=r-d&f=how-does-the-recycle-parts-feature-workn&l=en")]
    public void HelpLinksContainThePlayersLanguage(string language, HelpDeskSection section, string page) =>
        Assert.Equal(page, SupportManager.MakeLink(section, language));

    [Fact]
    public void NotificationPromptAppearsOnlyAtItsSteps()
    {
        PushManager pushes = new SceneObject("Pushes").AddComponent<PushManager>();
        pushes._settings = DataAsset.Create<PushSettings>();
        // The only step is 2. The first opportunity logs an error, and after the second the stored
        // count is 2 and the stored step is 1.
        pushes._settings._opportunitiesSteps = [2];
        pushes._settings._specificPrompts = [new SpecificPushPrompt { PromptUID = "SPECIFIC_FIRSTPART" }];
        pushes._settings._jobPushPrompts = [new JobPushPromptCondition { JobType = JobType.Recreative, JobMinTime = 60f }];
        pushes.OnPromptConditionFulfilled(pushes._settings.FirstRepairPrompt, forceDisplay: false);
        ExpectError("prompt condition could not be fulfilled");
        pushes.OnPromptConditionFulfilled(pushes._settings.FirstRepairPrompt, forceDisplay: false);
        pushes.DisplaySpecificPushPrompt("SPECIFIC_FIRSTPART", [("%%part%%", "Engine")]);
        // An unknown prompt with null replacements must neither throw nor change the text kept for
        // the prompt above.
        pushes.DisplaySpecificPushPrompt("NOTHING", null);
        Assert.Equal([("%%part%%", "Engine")], pushes._settings._specificPrompts[0].RetrieveReplacementStrings());
        Assert.True(
            StoredPrefsHelper.TryGetInt("OpportunitiesStep", out int step)
                && StoredPrefsHelper.TryGetInt("OpportunitiesCount", out int count)
                && (step, count) == (1, 2)
        );
        // On a desktop, notifications are allowed immediately, without asking the player.
        StepFrames(3);
        // Starts as null so that a callback that never comes differs from a refusal. The check
        // follows without a frame in between, so the answer has to be immediate.
        bool? answer = null;
        pushes.AskAgreeNotification(agreed => answer = agreed);
        Assert.True(answer);
        pushes.OnPromptConditionFulfilled(pushes._settings.FirstRepairPrompt, forceDisplay: false);
        ClearErrors();
    }

    [Theory]
    [InlineData(false, ILocationService.State.Running, false)]
    [InlineData(true, ILocationService.State.Running, true)]
    [InlineData(true, ILocationService.State.Failed, false)]
    [InlineData(true, ILocationService.State.Initializing, false)]
    public void LocationIsOnlyReadWithThePlayersPermission(bool isAllowed, ILocationService.State state, bool isFound)
    {
        StaticConstructorAttribute.Initialize();
        var place = new Place { IsEnabledByUser = isAllowed, Status = state };
        // Has to be replaced before DetermineLocation, which reads the permission and state from
        // it.
        LocationManager.Service = place;
        (bool, float)? location = null;
        // Stays null until the callback runs, so the comparison below also fails if no answer
        // comes within the 60 frames. Place never leaves Initializing, so in that case the search
        // has to give up by itself.
        LocationManager.DetermineLocation((isSuccess, found) => location = (isSuccess, found.Latitude));
        StepFrames(60);
        Assert.Equal((isFound, isFound ? 45f : 0f), location);
        // Whatever the outcome, the service must not be left running.
        Assert.False(place.IsStarted);
    }

    /// <summary>
    /// Start and Stop only switch IsStarted. Status keeps the value given at creation, so a test
    /// case stays in one state throughout.
    /// </summary>
    private sealed class Place : ILocationService
    {
        public bool IsStarted { get; private set; }
        public bool IsEnabledByUser { get; init; }
        public ILocationService.State Status { get; init; }
        public LocationInfo LastData => new(45f, 5f, 0f, 0f, 0.0);

        public void Start(float accuracy, float updateDistance) => IsStarted = true;

        public void Stop() => IsStarted = false;
    }

    /// <summary>
    /// Serves as platform and as campaigns at once, so calls to both land in the same list in the
    /// order they were made, and Received[^1] is the latest recorded one.
    /// </summary>
    private sealed class Desk : IHelpShiftApiPlatform, IHelpDeskCampaigns
    {
        public List<string> Received { get; } = [];
        public List<string> Deleted { get; } = [];
        public bool IsBroken { get; set; }
        public IHelpDeskCampaigns Campaigns => this;

        /// <summary>
        /// Reads the ID from the configuration; a missing "serverUID" entry would throw.
        /// </summary>
        public void InstallSDK(Dictionary<string, object?> configuration, string callbackObjectName) =>
            Received.Add($"install {configuration["serverUID"]}");

        public void Login(string identifier, string name) => Received.Add($"login {identifier}");

        /// <summary>
        /// Leaves no line, so a metadata update doesn't change which call counts as the last one in
        /// Received.
        /// </summary>
        public void SetMetadata(Dictionary<string, object?> metadata) { }

        public void SetLanguage(string code) => Received.Add($"language {code}");

        public void RegisterDeviceToken(string token) => Received.Add($"device {token}");

        public void ShowFAQ(Dictionary<string, object?> parameters) => Received.Add("questions");

        public void ShowSingleFAQ(string section, Dictionary<string, object?> parameters) => Received.Add($"page {section}");

        public void ShowConversation(Dictionary<string, object?> parameters) => Received.Add("conversation");

        public void RequestUnreadMessages() { }

        /// <summary>
        /// Times are seconds since 1970. The value 1e9 lies in 2001, so the first two messages are
        /// many years old and differ only in the last argument, while the third carries the current
        /// time.
        /// </summary>
        public IReadOnlyList<HelpDeskMessage> ReadInbox() =>
            IsBroken
                ? throw new FormatException("half a message")
                :
                [
                    new("old", "", 1e9, false),
                    new("kept", "", 1e9, true),
                    new("new", "", (DateTime.Now - DateTime.UnixEpoch).TotalSeconds, false),
                ];

        public void DeleteMessage(string identifier) => Deleted.Add(identifier);

        public void ShowInbox(Dictionary<string, object> configuration) { }

        public void RequestUnreadMessagesCount() { }

        public void AddProperty(string name, object value) => Received.Add($"set {name}={value}");

        public void AddProperties(Dictionary<string, object> parameters) { }
    }
}
