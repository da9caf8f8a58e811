/*
 * Runs the game's side of the newsletter, the word check, social states and reminders against
 * substitutes for the outside world. The constructor puts a recording handler into the static
 * WebTransfer.DefaultHandler, and Dispose puts the former one back, so later tests aren't
 * affected. Web answers arrive while frames are stepped, so the tests wait for a callback before
 * they check anything. Reminder tests write a history file in the device's persistent folder, and
 * a new manager on the same folder acts as a restarted game.
 */
using System.Net;
using System.Net.Http;
using System.Text;
using Social;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Network;
using Zorvik.Notifications;
using Zorvik.Tests.Serialization;
using Zorvik.UI;
using static Zorvik.Network.TarskNewsletterRestTool;

namespace Zorvik.Tests.Net;

/// <summary>Tests the newsletter, the check for bad words, social accounts and reminders.</summary>
public sealed class OutsideServicesTests : NetTest
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so this holds the handler that was in
    /// place before the test replaced it.
    /// </summary>
    private readonly HttpMessageHandler _network = WebTransfer.DefaultHandler;
    private readonly Outside _outside = new();

    public OutsideServicesTests() => WebTransfer.DefaultHandler = _outside;

    public override void Dispose()
    {
        WebTransfer.DefaultHandler = _network;
        base.Dispose();
    }

    /// <summary>
    /// Success depends on the status and on the body. An errorCode fails the subscription even with
    /// status 200, while a body that isn't JSON still counts as success if the status is 200.
    /// </summary>
    [Theory]
    [InlineData(200, "{}", true)]
    [InlineData(200, """{ "errorCode": 7 }""", false)]
    [InlineData(400, """{ "message": "no such country" }""", false)]
    [InlineData(200, "no JSON at all", true)]
    public void NewsletterSubscriptionReportsSuccessOrFailureOnce(int status, string answer, bool isSignedUp)
    {
        ExternalServicesSettings settings = ExternalServicesSettings.Instance;
        settings._newsletterAddress = "https://news.invalid/signup";
        settings._newsletterKey = "key";
        settings._newsletterSource = "game";
        _outside.Status = status;
        _outside.Response = answer;
        List<bool> ends = [];
        List<SubscriptionField> invalid = [];
        SubscriptionDoneEvent += ends.Add;
        InvalidSubscriptionEntry += (_, fields) => invalid = fields;
        // The text is no valid date, so only DateOfBirth should be reported. The brace shows that
        // JSON punctuation in a player's input reaches the service unchanged.
        Dictionary<SubscriptionField, string> form = Enum.GetValues<SubscriptionField>()
            .ToDictionary(static field => field, static _ => "text }");
        Subscribe(form);
        Assert.Equal([SubscriptionField.DateOfBirth], invalid);
        // A month without a leading zero must be accepted.
        form[SubscriptionField.DateOfBirth] = "1990-2-28";
        Subscribe(form);
        StepUntil(() => ends.Count > 0);
        // The list holds exactly one result, although Subscribe was called twice. The form with
        // the invalid date must therefore not raise SubscriptionDoneEvent.
        Assert.Equal([isSignedUp], ends);
        JSONNode sent = JSONNode.Parse(_outside.LastRequest)!;
        Assert.Equal("text }", sent["FirstName"].AsText);
        Assert.Equal("game", sent["Source"].AsText);
        Assert.Equal("true", sent["OptIn"]!.ToString());
        Assert.Equal("key", _outside.Key);
        ClearErrors();
    }

    [Fact]
    public void ExternalServicesAreNotCalledWithoutSettings()
    {
        bool? isSignedUp = null;
        bool? isProfane = null;
        SubscriptionDoneEvent += success => isSignedUp = success;
        Subscribe(Enum.GetValues<SubscriptionField>().ToDictionary(static field => field, static _ => "1990-2-28"));
        ProfanityManager.CheckProfanity("a name", found => isProfane = found);
        // Both callbacks must come even though nothing is set up. Otherwise a caller that waits
        // for an answer would wait in vain.
        StepUntil(() => isSignedUp is not null && isProfane is not null);
        Assert.False(isSignedUp!.Value);
        Assert.False(isProfane!.Value);
        // LastRequest is filled from a request's body, so an empty text shows that no form was
        // posted.
        Assert.Equal("", _outside.LastRequest);
        ExpectError("No newsletter is set up");
    }

    /// <summary>
    /// An answer that can't be read counts as "not found", so a disturbed service doesn't make the
    /// game reject a name.
    /// </summary>
    [Theory]
    [InlineData("""{ "rsp": { "found": "1" } }""", true)]
    [InlineData("""{ "rsp": { "found": "0" } }""", false)]
    [InlineData("nonsense \\", false)]
    public void ProfanityIsReportedOnlyIfTheServiceFindsIt(string answer, bool isProfane)
    {
        ExternalServicesSettings settings = ExternalServicesSettings.Instance;
        settings._profanityAddress = "https://words.invalid/rest/";
        settings._profanityKey = "key";
        _outside.Response = answer;
        bool? found = null;
        ProfanityManager.CheckProfanity("you & me", isFound => found = isFound);
        StepUntil(() => found is not null);
        Assert.Equal(isProfane, found);
        // The space becomes %20 and the ampersand %26. A bare ampersand would end the text
        // parameter early, and the service would check only "you ".
        Assert.Contains("&text=you%20%26%20me&", _outside.Address);
    }

    /// <summary>The response can contain another player's login, which is also their password. Logs must not contain the login.</summary>
    [Fact]
    public void SocialStatusTextDoesNotContainTheOtherPlayersLogin()
    {
        JSONNode json = JSONNode.Parse(
            """
            { "state": "useridtaken", "socialApi": 1, "userId": "me", "authLogin": "SECRET", "nickname": "Ada", "level": 7, "experiencePoints": 1, "points": 2.5,
              "league": "pro", "stars": 3 }
            """
        )!;
        Assert.True(QuorSocialStatusFactory.TryReadStatus(json, out QuorSocialStatus? status));
        var taken = Assert.IsType<QuorSocialStatusUserIdTaken>(status);
        // The login stays available to code through its property. Only the text form has to leave
        // it out.
        Assert.Equal("SECRET", taken.OtherQuorLogin);
        Assert.Equal(SocialType.Facebook, taken.SocialType);
        Assert.Equal(LeagueLevel.Pro, taken.OtherLeagueLevel);
        Assert.DoesNotContain("SECRET", taken.ToString());
        // An unknown state makes reading fail. The error logged for it is a second way in which
        // the login could get into the logs, so the errors are checked too.
        json["state"] = "nonsense";
        Assert.False(QuorSocialStatusFactory.TryReadStatus(json, out _));
        Assert.DoesNotContain(Errors, static error => error.Contains("SECRET"));
        ClearErrors();
    }

    /// <summary>A reminder that can't be read doesn't keep the game from running.</summary>
    [Fact]
    public void DamagedNotificationHistoryIsIgnored()
    {
        string file = Path.Combine(Device.PersistentFolder, "Notifications", "history.nf");
        var reminder = new Notification(DateTime.UtcNow.AddDays(1), "Come back");
        reminder.SetUserInfo("Reminder", "Short");
        new AndroidNotificationManager(new NoLocalNotifications()).PushNotification(reminder);
        // The history has to be on disk before its bytes can be read as the undamaged pattern.
        AndroidNotificationHistory.WriteChanges();
        byte[] whole = File.ReadAllBytes(file);
        // The fixed seed gives the same 500 damaged files on each run, so a failure can be
        // repeated.
        var random = new Random(1);
        for (int i = 0; i < 500; i++)
        {
            // Writes what the previous round left pending. If that were written later, it could
            // replace the damaged file before the new manager reads it.
            AndroidNotificationHistory.WriteChanges();
            File.WriteAllBytes(file, Damage.Apply(whole, random));
            var manager = new AndroidNotificationManager(new NoLocalNotifications());
            List<Notification> reminders = [];
            // What this first call lists doesn't matter, since the damage may have spared some
            // entries or none. It must only not throw, and the reminder pushed next must be
            // listed.
            manager.GetScheduledLocalNotifications(reminders);
            manager.PushNotification(reminder);
            manager.GetScheduledLocalNotifications(reminders);
            Assert.Contains(reminders, static each => each.HasUserInfo("Reminder", "Short"));
        }
        ClearErrors();
    }

    /// <summary>The game's list of reminders matches the device's, even after a restart.</summary>
    [Fact]
    public void NotificationsAreScheduledAndCancelledOnTheDevice()
    {
        var device = new Clockwork();
        var manager = new AndroidNotificationManager(device);
        Notification soon = new Notification(DateTime.UtcNow.AddHours(1), "Soon", "in an hour").SetUserInfo("Reminder", "1");
        manager.PushNotification(soon);
        manager.PushNotification(new Notification(DateTime.UtcNow.AddHours(-1), "Late").SetUserInfo("Reminder", "1"));
        manager.PushNotification(new Notification(DateTime.UtcNow.AddDays(1), "Tomorrow").SetUserInfo("Reminder", "2"));
        // Each entry is the ID, title, message and delay in whole minutes. The late reminder was
        // due an hour ago, yet its delay is 0 and not -60. Two spaces in a row mark an empty
        // message.
        Assert.Equal(["1 Soon in an hour 60", "2 Late  0", "3 Tomorrow  1440"], device.Received);

        // The device returns the same ID again.
        device.Next = soon.AlertId;
        // The device answers with ID 1, which the game's list already holds. This must be logged
        // as an error and must not add a second entry, as the single result below shows.
        manager.PushNotification(soon);
        ExpectError("You are trying to schedule an already schedule notification.");
        // A new manager has only the stored history to go by, as after a restart. The late
        // reminder has the same user info but is no longer listed, so only "Soon" is found.
        manager = new AndroidNotificationManager(device);
        List<Notification> listed = [];
        manager.GetScheduledLocalNotificationsByUserInfo(listed, "Reminder", "1");
        Assert.Equal((soon.AlertId, "Soon"), (Assert.Single(listed).AlertId, listed[0].AlertBody));
        device.Received.Clear();
        manager.CancelScheduledLocalNotification("Reminder", "1");
        // The reminder was just cancelled through its user info, so the list no longer has it and
        // an error is logged. The device still gets the cancellation, which is why -1 appears
        // twice.
        manager.CancelScheduledLocalNotification(soon);
        ExpectError("You are trying to cancel a notification that does not exist.");
        manager.CancelAllScheduledLocalNotification();
        // -3 comes from cancelling everything that was left. There is no -2, because the late
        // reminder had already dropped out of the list.
        Assert.Equal(["-1", "-1", "-3"], device.Received);
        new AndroidNotificationManager(device).GetScheduledLocalNotifications(listed);
        Assert.Empty(listed);
    }

    [Fact]
    public void ScheduledNotificationsAreListedUntilCancelled()
    {
        PushManager pushes = new SceneObject("Pushes").AddComponent<PushManager>();
        pushes._settings = DataAsset.Create<PushSettings>();
        pushes._settings._pushContents = [new PushContent { _pushUID = "CALL" }, new PushContent { _pushUID = "DEBUG_ONEMINUTE" }];
        // The new component gets two frames to start before it is used.
        StepFrames(2);
        new SceneObject("Reminders").AddComponent<GenericPushHandler>().HandleDebugPushes();
        Assert.True(Assert.Single(NotificationManager.GetScheduledLocalNotifications()).HasUserInfo("Debug", "One_minute"));
        pushes.CancelPush("Debug", "One_minute");
        // The second push repeats the user info of the first and must not add another reminder.
        // The third has a delay of -1 second and must not be scheduled. One reminder remains of
        // the three calls.
        pushes.Push("CALL", 3600, "Reminder", "Short");
        pushes.Push("CALL", 3600, "Reminder", "Short");
        pushes.Push("CALL", -1, "Reminder", "Past");
        Assert.True(Assert.Single(NotificationManager.GetScheduledLocalNotifications()).HasUserInfo("Reminder", "Short"));
        pushes.CancelPush("Reminder", "Short");
        Assert.Empty(NotificationManager.GetScheduledLocalNotifications());

        // Each click on the developers' button schedules another notification. The delay can't be negative.
        NotificationTester tester = new SceneObject("tester", typeof(UiRect)).AddComponent<NotificationTester>();
        tester._firstButton = new SceneObject("button", typeof(UiRect)).AddComponent<ButtonClassic>();
        tester._delayValue = new SceneObject("delay", typeof(UiRect)).AddComponent<Label>();
        new SceneObject("words", typeof(UiRect))
            .AddComponent<Label>()
            .Transform.SetParent(tester._firstButton.Transform, keepWorldPlace: false);
        NotificationDebugger list = new SceneObject("list", typeof(UiRect)).AddComponent<NotificationDebugger>();
        list._notificationsList = new SceneObject("text", typeof(UiRect)).AddComponent<Label>();
        StepFrames(2);
        // Four underscores are the text for an empty list.
        Assert.Equal("____", list._notificationsList.Text);
        // The delay is 0 at this point, so taking 30 seconds away must leave it at 0.
        tester.SubDelay30s();
        Assert.Equal("0s", tester._delayValue.Text);
        // 1000 is above the longest delay the tester permits. The label shows 300s further down.
        tester.SetDelay(1000);
        tester._firstButton.Clicked.Invoke();
        tester._firstButton.Clicked.Invoke();
        // The debugger's text need not be current right after the click, only after these 61
        // frames.
        StepFrames(61);
        // Splitting gives one piece more than there are markers: two reminders make three pieces,
        // and 3 - 1 = 2.
        Assert.Equal(2, list._notificationsList.Text.Split("testNotification#0 : ").Length - 1);
        Assert.Equal("300s", tester._delayValue.Text);
        list.CancelAllScheduledLocalNotification();
        Assert.Empty(NotificationManager.GetScheduledLocalNotifications());
        pushes.Push("NOTHING", 60, "Reminder", "Short");
        ExpectError("Can't find push NOTHING");
        ClearErrors();
    }

    /// <summary>
    /// Takes the place of the device's scheduler and writes each call down as text, so that a test
    /// can compare the whole sequence at once. Next can be set, which lets a test make the device
    /// return an ID a second time.
    /// </summary>
    private sealed class Clockwork : ILocalNotifications
    {
        public int Next { get; set; } = 1;
        public List<string> Received { get; } = [];

        public int Schedule(TimeSpan delay, string title, string message, Color iconColor, NotificationIcon icon)
        {
            // The text is built before Next goes up, so it shows the ID that is returned. Rounding
            // to whole minutes hides the moments that pass between creating a reminder and
            // scheduling it.
            Received.Add($"{Next} {title} {message} {delay.TotalMinutes:0}");
            return Next++;
        }

        public void Cancel(int id) => Received.Add($"-{id}");
    }

    /// <summary>
    /// Answers each request with the preset status and body and remembers what was sent.
    /// LastRequest and Key keep their former values when a request has no body or no key header.
    /// </summary>
    private sealed class Outside : HttpMessageHandler
    {
        public int Status { get; set; } = 200;
        public string Response { get; set; } = "";
        public string LastRequest { get; private set; } = "";
        public string Address { get; private set; } = "";
        public string Key { get; private set; } = "";

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
        {
            Address = request.RequestUri!.AbsoluteUri;
            if (request.Content is { } content)
                LastRequest = await content.ReadAsStringAsync(abort);
            if (request.Headers.TryGetValues("Ocp-Apim-Subscription-Key", out IEnumerable<string>? keys))
                Key = keys.Single();
            return new HttpResponseMessage((HttpStatusCode)Status) { Content = new StringContent(Response, Encoding.UTF8) };
        }
    }
}
