/*
 * Counts fulfilled prompt conditions and records which one is a reason to ask for permission.
 * WatchPrompts restores the saved counters and connects the watched conditions, which then report
 * to OnPromptConditionFulfilled; DisplaySpecificPushPrompt enters the same method with
 * forceDisplay set. The recorded condition stays in _promptCondition until the player's answer is
 * sent to analytics, either from the cancel button or from OnTokenGenerated in the other part of
 * the class. Both parts share _settings, _token and the token listeners.
 */
using Analytics;
using Zorvik.GameManagement;

namespace Zorvik.Notifications;

// Decides when to ask the player for permission to send reminders. A desktop needs no permission, so the player is never asked there.
public sealed partial class PushManager
{
    private const int MAX_PUSH_PROMPTS = 3;
    private const string PUSH_PROMPTS_LEFT_KEY = "PushPromptsLeft";
    private const string OPPORTUNITIES_COUNT_KEY = "OpportunitiesCount";
    private const string OPPORTUNITY_STEP_KEY = "OpportunitiesStep";

    /// <summary>
    /// Only GetContext uses this table, and only for a SpecificPushPrompt. The keys have to match
    /// the prompts' PromptUID exactly.
    /// </summary>
    private static readonly Dictionary<string, NotificationQuestionContext> ContextBySpecificID = new()
    {
        ["SPECIFIC_FIRSTPART"] = NotificationQuestionContext.FirstPartInstall,
        ["SPECIFIC_FIRSTFLASHEVENTWON"] = NotificationQuestionContext.FirstFlashEventWon,
        ["SPECIFIC_FIRSTFLASHEVENTLOST"] = NotificationQuestionContext.FirstFlashEventLost,
    };

    private int _promptsLeft = MAX_PUSH_PROMPTS;
    /// <summary>
    /// Counts conditions fulfilled without forceDisplay, over all sessions, because it is saved.
    /// </summary>
    private int _opportunitiesCount;
    /// <summary>
    /// Index in OpportunitiesSteps of the next step to reach. It equals the list's length once all
    /// steps are used up.
    /// </summary>
    private int _opportunitiesStepIndex;

    /// <summary>The last fulfilled condition that was a reason to ask the player.</summary>
    private PushPromptCondition? _promptCondition;

    public bool CanAskAgreeNotifs() => _promptsLeft >= 0;

    public void AskAgreeNotification(Action<bool>? callback)
    {
        if (CanAskAgreeNotifs())
        {
            // Added before the token is requested, so the callback is not missed even if the
            // answer comes at once.
            _tokenGeneratedEvent.Add(callback);
            GenerateToken();
        }
        else
            callback.Alive?.Invoke(StoredPrefsHelper.TryGetBool(NOTIFICATIONS_AGREED, out bool agreed) && agreed);
    }

    /// <summary>Reports the current state immediately, because a desktop has no settings page for notifications.</summary>
    public void AskForEnableNotif(Action<bool>? callback) => callback.Alive?.Invoke(NotifAgreed);

    public void Unregister(Action<bool>? callback) => callback.Alive?.Invoke(false);

    /// <summary>
    /// Records the prompt with this UID as the reason to ask for permission, unless notifications are already allowed. Displays nothing, because the
    /// game has no screen for the question.
    /// </summary>
    public void DisplaySpecificPushPrompt(string promptId, List<(string, string)>? replacementStrings)
    {
        if (_settings._specificPrompts.Find(prompt => prompt.PromptUID == promptId) is not { } prompt)
            return;
        if (replacementStrings is not null)
            prompt.SetReplacementStrings(replacementStrings);
        // Forced, so the prompt neither waits for a step nor counts as an opportunity.
        OnPromptConditionFulfilled(prompt, forceDisplay: true);
    }

    // For the buttons of a screen with the question. The game has no such screen.
    public void OnPromptConfirmButtonPressed() => GenerateToken();

    /// <summary>
    /// Sends nothing if no condition has been recorded, because the context is null then.
    /// </summary>
    public void OnPromptCancelButtonPressed() => SendPushPromptAnalytics(GetContext(_promptCondition), YesNoResponse.No, YesNoResponse.No);

    internal void OnPromptConditionFulfilled(PushPromptCondition condition, bool forceDisplay)
    {
        if (!forceDisplay)
            _opportunitiesCount++;
        bool isDue = forceDisplay || HasReachedNextStep();
        if (isDue && _token.Length == 0)
        {
            // A forced prompt must not use up a step that regular conditions are still counting
            // towards.
            if (!forceDisplay)
                _opportunitiesStepIndex++;
            _promptCondition = condition;
        }
        else if (_token.Length == 0)
            Logger.LogError(nameof(PushManager), "Push token is not yet generated, prompt condition could not be fulfilled.");
        // Saved on every path, so that the count survives a restart even when no step was due.
        SaveData();
    }

    /// <summary>
    /// Compares the running total with the next unused step. With steps 2 and 5, the second
    /// condition is due and moves the index to 1; the third and fourth are not due, the fifth is.
    /// After that the index is 2, equal to the list's length, and the first check prevents reading
    /// past its end.
    /// </summary>
    private bool HasReachedNextStep() =>
        _opportunitiesStepIndex < _settings.OpportunitiesSteps.Count
        && _opportunitiesCount >= _settings.OpportunitiesSteps[_opportunitiesStepIndex];

    private static NotificationQuestionContext? GetContext(PushPromptCondition? condition) =>
        condition switch
        {
            JobPushPromptCondition => NotificationQuestionContext.Job,
            PvPEventPushPromptCondition => NotificationQuestionContext.PvP,
            FirstRepairPromptCondition => NotificationQuestionContext.FirstRepair,
            SpecificPushPrompt prompt => ContextBySpecificID.GetValueOrDefault(prompt.PromptUID),
            _ => null,
        };

    private static void SendPushPromptAnalytics(NotificationQuestionContext? context, YesNoResponse response, YesNoResponse validated)
    {
        if (context is null)
            return;
        AnalyticsManager
            .TryGetInstance?.GetService<UserService>()
            ?.UserNotificationQuestion(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsNotificationQuestionParameters
                {
                    Context = context.Value,
                    Response = response,
                    Validated = validated,
                }
            );
    }

    private void WatchPrompts()
    {
        // Must come before connecting, or a condition fulfilled early would be counted on the
        // default values and then overwritten by the stored ones.
        LoadData();
        foreach (PushPromptCondition condition in _settings.Watched)
            condition.ConnectToObservable(OnPromptConditionFulfilled);
    }

    private void LoadData()
    {
        // The single & evaluates all three reads; with && a missing first key would leave the
        // other two unread. A missing key leaves its field unchanged, so a first start keeps 3, 0
        // and 0 and then saves them.
        bool isWhole =
            Read(PUSH_PROMPTS_LEFT_KEY, ref _promptsLeft)
            & Read(OPPORTUNITIES_COUNT_KEY, ref _opportunitiesCount)
            & Read(OPPORTUNITY_STEP_KEY, ref _opportunitiesStepIndex);
        if (!isWhole)
            SaveData();

        static bool Read(string key, ref int value)
        {
            if (!StoredPrefsHelper.TryGetInt(key, out int stored))
                return false;
            value = stored;
            return true;
        }
    }

    private void SaveData()
    {
        StoredPrefsHelper.SetInt(PUSH_PROMPTS_LEFT_KEY, _promptsLeft);
        StoredPrefsHelper.SetInt(OPPORTUNITIES_COUNT_KEY, _opportunitiesCount);
        StoredPrefsHelper.SetInt(OPPORTUNITY_STEP_KEY, _opportunitiesStepIndex);
    }
}
