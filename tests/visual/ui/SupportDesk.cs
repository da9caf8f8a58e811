/*
 * Runs the game's support code against a simulated help desk and shows the calls that reach it.
 * Show creates the managers and buttons, gives SupportManager a Desk as its platform and then
 * initializes the API. From then on, requests from the buttons and managers end in Desk, where
 * Write adds a line to the label. Campaign calls arrive at the same object, since Campaigns
 * returns the desk itself.
 */
using Support;
using Zorvik.Assets.Ui;

namespace Zorvik.Visual;

internal sealed class SupportDesk : GameScreen
{
    public override string Shows => "the messages to a help desk, and the developers' buttons that open its screens";

    protected override void Show()
    {
        // One object carries all three components, and its name is later registered as the
        // receiver of callbacks.
        var managers = new SceneObject("Support");
        managers.AddComponent<SupportManager>();
        managers.AddComponent<SupportGameplayManager>();
        var debug = managers.AddComponent<DebugSupport>();
        VerticalLayout column = UiKit.Column(Place).At(UiAnchor.TopLeft, UiStyle.Margin, -UiStyle.Margin, 1600f, 900f);
        HorizontalLayout buttons = UiKit.Row(column).Sized(height: UiStyle.ButtonHeight);
        UiKit.Button(buttons, "Show FAQS").Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight).OnClick(debug.ShowFAQS);
        UiKit.Button(buttons, "Show Conversation").Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight).OnClick(debug.ShowConversation);
        // The API is looked up at the click and not now, because it is initialized further down.
        // If there is no HelpShiftAPI, the click does nothing.
        UiKit
            .Button(buttons, "Log Inbox")
            .Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .Clicked.AddListener(static () => SupportManager.GetSupportAPI<HelpShiftAPI>()?.OnLogInboxDataClicked());
        // The platform and the callback name have to be set before InitializeAPI, which passes
        // them on to the installation.
        SupportManager.Instance.SetPlatform(new Desk(UiKit.Paragraph(column, UiStyle.Small).Sized(height: 760f)));
        SupportManager.Instance.CallbackObjectName = managers.Name;
        SupportManager.Instance.InitializeAPI();
        debug.ShowConversation();
    }

    /// <summary>A simulated support platform that writes the received method calls on the screen.</summary>
    private sealed class Desk(Label log) : IHelpShiftApiPlatform, IHelpDeskCampaigns
    {
        public IHelpDeskCampaigns Campaigns => this;

        public void InstallSDK(Dictionary<string, object?> configuration, string callbackObjectName) =>
            Write($"install for {callbackObjectName}", configuration);

        public void Login(string identifier, string name) => Write($"login {identifier} {name}", []);

        public void SetMetadata(Dictionary<string, object?> metadata) => Write("player", metadata);

        public void SetLanguage(string code) => Write($"language {code}", []);

        /// <summary>
        /// Logs that a token arrived but leaves out its value.
        /// </summary>
        public void RegisterDeviceToken(string token) => Write("device", []);

        public void ShowFAQ(Dictionary<string, object?> parameters) => Write("questions", parameters);

        public void ShowSingleFAQ(string section, Dictionary<string, object?> parameters) => Write($"page {section}", parameters);

        public void ShowConversation(Dictionary<string, object?> parameters) => Write("conversation", parameters);

        public void RequestUnreadMessages() => Write("any news?", []);

        /// <summary>
        /// Builds the same single message at each call. DeleteMessage only writes to the log, so a
        /// deleted message is there again at the next reading.
        /// </summary>
        public IReadOnlyList<HelpDeskMessage> ReadInbox() =>
            [new("1", "A race for two", 1e9, HasExpiry: true) { Actions = [new("Open", "", "", "link", CompletesGoal: true)] }];

        public void DeleteMessage(string identifier) => Write($"delete {identifier}", []);

        public void ShowInbox(Dictionary<string, object> configuration) => Write("inbox", []);

        public void RequestUnreadMessagesCount() => Write("how many?", []);

        public void AddProperty(string name, object value) => Write($"{name} = {value}", []);

        public void AddProperties(Dictionary<string, object> parameters) => Write($"{parameters.Count} more", []);

        /// <summary>
        /// Appends one line, such as "player: a = 1, b = 2" for two values. Without values, the
        /// text still ends with the colon.
        /// </summary>
        private void Write(string what, Dictionary<string, object?> values)
        {
            IEnumerable<string> entries = values.Select(static value => $"{value.Key} = {Show(value.Value)}");
            log.Text += $"{what}: {string.Join(", ", entries)}\n";
        }

        /// <summary>
        /// Joins an array of strings with spaces, because formatting it directly would print the
        /// name of its type. Other values are formatted as they are, and null becomes empty text.
        /// </summary>
        private static object? Show(object? value) => value is string[] tags ? string.Join(' ', tags) : value;
    }
}
