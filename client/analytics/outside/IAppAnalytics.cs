namespace Analytics;

/// <summary>Names that an app analytics service defines itself.</summary>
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

    // Parameters.
    Currency = 7,
    ItemId = 8,
    ItemName = 9,
    Price = 10,
    Source = 11,
    Value = 12,
    VirtualCurrencyName = 13,
}

/// <summary>An app analytics service. Desktops have none.</summary>
public interface IAppAnalytics
{
    /// <summary>Whether the service accepts events. Otherwise, they are dropped.</summary>
    bool IsReady { get; }

    /// <summary>Whether the service writes details to its own log.</summary>
    bool IsVerbose { set; }

    string NameOf(AppAnalyticsName word);
    void SetUserId(string userId);
    void SetUserProperty(string name, string value);
    void LogEvent(string name, EventProperties? parameters = null);
}
