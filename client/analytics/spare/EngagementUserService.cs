/*
 * Accepts player events without acting on them and models a request for an offer. EngagePlayer
 * leads to EngagementRequest.Engage, which creates a request and calls Execute, where the path
 * ends. OnRequestEngagement turns a response into the callback's three arguments. Null gives
 * false, null and an empty text; a response without a usable "parameters" or "message" entry still
 * gives true, with null or an empty text in that place.
 */
namespace Analytics;

/// <inheritdoc/>
public sealed class EngagementUserService(AnalyticsManager analyticsManager) : EngagementService(analyticsManager)
{
    /// <summary>Requests an offer for the player. There is no service to answer, so the callback is never called.</summary>
    public static void EngagePlayer(string decisionPoint, Action<bool, EventProperties?, string>? callback, EventProperties? parameters) =>
        EngagementRequest.Engage(decisionPoint, callback, parameters);

    public void Reward(PlayerData playerData, AnalyticsRewardsParameters parameters) { }

    public void TutorialStep(PlayerData playerData, AnalyticsTutorialParameters parameters) { }

    public void Achievement(PlayerData playerData, AnalyticsAchievementParameters parameters) { }

    /// <summary>
    /// UserService also has an overload that takes the new level as a number. This class doesn't.
    /// </summary>
    public void LevelUp(PlayerData playerData, AnalyticsRewardsParameters parameters) { }

    /// <summary>
    /// UserService has no event of this name.
    /// </summary>
    public void DiscoverZone(PlayerData playerData, AnalyticsDiscoverZoneParameters parameters) { }

    public void UserProgression(PlayerData playerData, AnalyticsRaceProgressionParameters parameters) { }

    public void UserSocialConnection(PlayerData playerData, AnalyticsSocialConnectionParameters parameters) { }

    public void SocialInteraction(PlayerData playerData, AnalyticsSocialInteractionParameters parameters) { }

    public void UserSocialInformation(PlayerData playerData, AnalyticsSocialInformationParameters parameters) { }

    public void UserNotificationQuestion(PlayerData playerData, AnalyticsNotificationQuestionParameters parameters) { }

    public void UserRateUsQuestion(PlayerData playerData, AnalyticsRateUsQuestionParameters parameters) { }

    public void UserMessageOpened(PlayerData playerData, AnalyticsUserMessageParameters parameters) { }
}

/// <summary>A request for an offer to the player. It is never sent.</summary>
public sealed class EngagementRequest(string decisionPoint, Action<bool, EventProperties?, string>? callback, EventProperties? parameters)
{
    /// <summary>Receives whether there was a response, the response's parameters, and a message for the player.</summary>
    public Action<bool, EventProperties?, string>? Callback { get; set; } = callback;
    public string DecisionPoint { get; set; } = decisionPoint;
    /// <summary>
    /// Holds the caller's object, not a copy, so later changes to that object show here too.
    /// </summary>
    public EventProperties? Parameters { get; set; } = parameters;

    /// <summary>
    /// The new request isn't returned or stored, so a caller who needs it later must use the
    /// constructor and call Execute.
    /// </summary>
    public static void Engage(string decisionPoint, Action<bool, EventProperties?, string>? callback, EventProperties? parameters) =>
        new EngagementRequest(decisionPoint, callback, parameters).Execute();

    /// <summary>
    /// Does nothing, so the callback, the decision point and the parameters stay untouched.
    /// </summary>
    public void Execute() { }

    /// <param name="response">Null without a response.</param>
    public void OnRequestEngagement(EventProperties? response) =>
        Callback.Alive?.Invoke(
            response is not null,
            response?.GetValueOrDefault("parameters") as EventProperties,
            response?.GetValueOrDefault("message") as string ?? ""
        );
}
