namespace Support;

/// <summary>For developers: opens the screens of the help desk.</summary>
public sealed class DebugSupport : Component
{
    private const string TestId = "support-test";
    private const string TestName = "TestiOS";

    private static HelpShiftAPI? Desk => SupportManager.TryGetInstance is null ? null : SupportManager.GetSupportAPI<HelpShiftAPI>();

    // Bound to the buttons.
    public void ShowFAQS() => Desk?.ShowFAQ([]);

    public void ShowConversation() =>
        Desk?.ShowConversation(
            new()
            {
                ["age"] = "18",
                ["level"] = "3",
                ["dollarsAmount"] = "42530",
                ["goldAmount"] = "1976",
            }
        );

    protected override void OnFirstFrame() => Desk?.Login(TestId, TestName);
}
