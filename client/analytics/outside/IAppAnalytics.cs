namespace Analytics;

/// <summary>What an app-analytics service has names of its own for.</summary>
public enum AppAnalyticsName
{
    // Events.
    Login = 0,
    SignUp = 1,
    TutorialBegin = 2,
    TutorialComplete = 3,
    Purchase = 4,
    EarnVirtualCurrency = 5,
    SpendVirtualCurrency = 6,

    // What they tell.
    Currency = 7,
    ItemId = 8,
    ItemName = 9,
    Price = 10,
    Source = 11,
    Value = 12,
    VirtualCurrencyName = 13,
}

/// <summary>A service that counts what happens in apps. A desktop has none.</summary>
public interface IAppAnalytics
{
    /// <summary>Events are lost before.</summary>
    bool IsReady { get; }

    /// <summary>The service may write all that it does into its own log.</summary>
    bool IsVerbose { set; }

    string NameOf(AppAnalyticsName word);
    void SetUserId(string userId);
    void SetUserProperty(string name, string value);
    void LogEvent(string name, EventProperties? parameters = null);
}
