/*
 * Puts social network suggestions on buttons and keeps each context's progress and display count
 * in the stored preferences. SetupIncentiveButton counts the display, takes the suggestion for the
 * current progress, dresses the button and lets a click activate the suggestion's agent. The
 * agent's result comes back through the static IncentiveContainer.AgentActivated event to
 * OnAgentActivated, which on success advances the progress, hides and restores the button and
 * reports to analytics. No suggestion is given until OnConnection has run for a signed-in player
 * and found the settings.
 */
using Analytics;
using Database;
using GameSettings;
using Social;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.UI;

namespace SocialGameplay;

/// <summary>After a success, suggests an action on a social network to the player, such as sharing the game.</summary>
public sealed class IncentivizationManager : Singleton<IncentivizationManager>
{
    private const string ButtonPictures = "Sprites/UI/SocialNetworkIncentives/ButtonBackgrounds/";

    /// <summary>
    /// The key is the context's name plus a suffix, for example "LevelUpProgress" or
    /// "LevelUpDisplay". Renaming an enum member therefore loses the numbers that players have
    /// saved.
    /// </summary>
    private static readonly Dictionary<IncentiveContext, string> ProgressKeyByContext = MakeKeys("Progress");
    private static readonly Dictionary<IncentiveContext, string> DisplayKeyByContext = MakeKeys("Display");

    /// <summary>
    /// Each context, such as a level-up, counts how often it displays a suggestion. Whenever the count reaches this number, the context moves on to
    /// its next suggestion.
    /// </summary>
    [Authored]
    internal int _displayMaxThreshold = 3;

    /// <summary>
    /// Holds at most one container for a button, because setting up a button releases it first.
    /// Each container keeps the sprite needed to restore its button.
    /// </summary>
    private readonly List<IncentiveContainer> _currentIncentives = [];
    private IncentivizationSettings? _settings;
    private bool _isInitialized;
    private Listeners<Action<bool, IncentiveContainer>> _incentiveConsumedEvent;

    public event Action<bool, IncentiveContainer> IncentiveConsumedEvent
    {
        add => _incentiveConsumedEvent.Add(value);
        remove => _incentiveConsumedEvent.Remove(value);
    }

    private static IInitializerGameContext? Initializer => GameManager.TryGetInstance?.GetGameContext<IInitializerGameContext>();

    /// <summary>Shows the next suggestion on a button. If there is none, returns false and leaves the button unchanged.</summary>
    /// <param name="data">The subject, such as the name of a championship.</param>
    public bool SetupIncentiveButton(
        Button? button,
        IncentiveContext context,
        object? data,
        Action<bool, IncentiveContainer>? incentiveConsumedCallback
    )
    {
        if (GetIncentive(context, incentiveConsumedCallback, button) is not { Incentive: { Agent: { } agent } incentive } container)
            return false;
        agent.SetExtraData(data);
        if (button == null)
            return false;
        // This must come before the sprite is saved below. A button still showing an earlier
        // suggestion would otherwise save that suggestion's picture as its original, and the old
        // click listener would stay beside the new one.
        ReleaseIncentiveButton(button);
        button.SceneObject.SetActive(true);
        _currentIncentives.Add(container);
        if (button.TargetGraphic is Image face)
        {
            container.OriginalSprite = face.Sprite;
            // The button keeps its present picture if the suggestion names none.
            face.Sprite = Load(incentive.ButtonNameNormal) ?? face.Sprite;
        }
        button.Sprites = new StateSprites { Pressed = Load(incentive.ButtonNamePressed) };
        if (button.GetComponentInChildren<Label>(includeInactive: true) is { } text)
            text.Text = SocialRewardsManager.TryGetInstance?.GetSocialButtonString(agent.SocialType, agent.ActionType) ?? "";
        button.Clicked.AddListener(container.Consume);
        return true;
    }

    public void ReleaseIncentiveButton(Button? button)
    {
        // A button without a current suggestion is left alone, so a second call for the same
        // button changes nothing.
        if (button == null || _currentIncentives.Find(container => ReferenceEquals(container.Button, button)) is not { } shown)
            return;
        _currentIncentives.Remove(shown);
        if (button.TargetGraphic is Image face)
            face.Sprite = shown.OriginalSprite;
        button.Sprites = default;
        if (button.GetComponentInChildren<Label>(includeInactive: true) is { } text)
            text.Text = "";
        // Listeners that other code added to the click go too, not just container.Consume.
        button.Clicked.RemoveAllListeners();
    }

    public void OnConnection(IPlayerProfile? player, bool isSigned)
    {
        // The settings are read at the first signed-in connection. Later connections keep what was
        // read then.
        if (!isSigned || _isInitialized)
            return;
        _settings = DatabaseManager.TryGetInstance?.GetCatalog<GameSettingsCatalog>()?.Description?.IncentivizationSettings;
        _isInitialized = true;
    }

    public void OnAgentActivated(bool isSuccess, IncentiveContainer container)
    {
        // A failure changes neither the counts nor the button, so the player can press it again.
        // Subscribers are told in both cases.
        if (isSuccess)
        {
            IncreaseContextProgress(container.ContextSettings.Context);
            if (container.Button != null)
                container.Button.SceneObject.SetActive(false);
            // Releasing restores the look but not the visibility, so the button is hidden
            // separately above. The next SetupIncentiveButton activates it again.
            ReleaseIncentiveButton(container.Button);
            SendAgentAnalytics(container);
        }
        _incentiveConsumedEvent.Alive?.Invoke(isSuccess, container);
    }

    public static void IncreaseContextProgress(IncentiveContext context)
    {
        Store(ProgressKeyByContext, context, RetrieveContextProgress(context) + 1);
        // The next suggestion starts with a count of its own. Without the reset it would inherit
        // earlier displays and be passed over too soon.
        Store(DisplayKeyByContext, context, 0);
    }

    public void IncreaseContextDisplayCount(IncentiveContext context)
    {
        // With a threshold of 3 and nothing stored, the first two displays store 1 and 2. The
        // third reaches 3, so the progress goes from 0 to 1 and the count back to 0.
        int count = RetrieveContextDisplayCount(context) + 1;
        if (count >= _displayMaxThreshold)
            IncreaseContextProgress(context);
        else
            Store(DisplayKeyByContext, context, count);
    }

    public static int RetrieveContextProgress(IncentiveContext context) => Read(ProgressKeyByContext, context);

    public static int RetrieveContextDisplayCount(IncentiveContext context) => Read(DisplayKeyByContext, context);

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    protected override void OnFirstFrame()
    {
        if (Initializer is { } initializer)
            initializer.ConnectionHandler += OnConnection;
        IncentiveContainer.AgentActivated += OnAgentActivated;
    }

    protected override void OnDestroy()
    {
        if (Initializer is { } initializer)
            initializer.ConnectionHandler -= OnConnection;
        // The event is static, so the subscription does not end with this object and has to be
        // removed here.
        IncentiveContainer.AgentActivated -= OnAgentActivated;
        _currentIncentives.Clear();
        base.OnDestroy();
    }

    private static Dictionary<IncentiveContext, string> MakeKeys(string what) =>
        Enum.GetValues<IncentiveContext>()
            .Where(static context => context != IncentiveContext.Count)
            .ToDictionary(static context => context, context => $"{context}{what}");

    /// <summary>
    /// A context without a key, such as Count, and a number that was never stored both read as 0.
    /// </summary>
    private static int Read(Dictionary<IncentiveContext, string> keys, IncentiveContext context) =>
        keys.TryGetValue(context, out string? key) && StoredPrefsHelper.TryGetInt(key, out int value) ? value : 0;

    private static void Store(Dictionary<IncentiveContext, string> keys, IncentiveContext context, int value)
    {
        if (keys.TryGetValue(context, out string? key))
            StoredPrefsHelper.SetInt(key, value);
    }

    private static Sprite? Load(string name) => name.Length > 0 ? Resources.Load<Sprite>(ButtonPictures + name) : null;

    /// <summary>Counts that a button is displayed in this context, and returns the suggestion for the button. Null if there is none.</summary>
    private IncentiveContainer? GetIncentive(IncentiveContext context, Action<bool, IncentiveContainer>? consumed, Button? button)
    {
        if (_settings?.GetContextSettings(context) is not { } about)
            return null;
        // Counting comes before the progress is read, so the display that reaches the threshold
        // already uses the new progress. With a threshold of 3 and a fresh context, displays 1 and
        // 2 use progress 0 and displays 3 to 5 use progress 1, unless a successful action advances
        // it sooner.
        IncreaseContextDisplayCount(context);
        return _settings.GetNextIncentive(about, RetrieveContextProgress(context)) is { } next
            ? new IncentiveContainer(about, new ISocialNetworkIncentive(next), consumed, button)
            : null;
    }

    /// <summary>
    /// The agent's type decides the action and the network. A follow agent after a level-up, for
    /// example, is sent as Visit with the network of its SocialType. Other agent types and contexts
    /// are still reported, with Unknown as action or context.
    /// </summary>
    private static void SendAgentAnalytics(IncentiveContainer container)
    {
        if (AnalyticsManager.TryGetInstance?.GetService<UserService>() is not { } users)
            return;
        (SocialCarouselAction action, SocialPlatformType network) = container.Incentive.Agent switch
        {
            SocialNetworkFollowAgent follow => (SocialCarouselAction.Visit, SocialPlatformType.Of(follow.SocialType)),
            FacebookShareAgent => (SocialCarouselAction.Share, SocialPlatformType.Facebook),
            _ => (SocialCarouselAction.Unknown, SocialPlatformType.Dunvik),
        };
        users.SocialCarouselActionDone(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(),
            new AnalyticsSocialCarouselParameters
            {
                Action = action,
                SocialNetwork = network,
                Context = container.ContextSettings.Context switch
                {
                    IncentiveContext.LevelUp => SocialCarouselContext.LevelUp,
                    IncentiveContext.PerfectRace => SocialCarouselContext.SoloRaceThreeStars,
                    IncentiveContext.PerfectChampionship => SocialCarouselContext.ChampionshipWon,
                    _ => SocialCarouselContext.Unknown,
                },
            }
        );
    }
}
