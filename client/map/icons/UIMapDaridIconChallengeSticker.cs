/*
 * Shows on a map icon how many challenges its place has, and hides the sticker at zero. The place
 * comes from SetMapInfo or, on enable, from the linked icon. UpdateAll then counts the challenges
 * and redraws, in that order. While the component is enabled, successful challenge events lead
 * back to UpdateAll. A second small component tints the glow images around an icon.
 */
using Map;
using Network;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>Shows the number of challenges at a place of the map.</summary>
public sealed class UIMapDaridIconChallengeSticker : Component
{
    /// <summary>
    /// With the default sizes, a count of 9 is drawn at 32 and a count of 10 at 22.
    /// </summary>
    private const int FirstWithTwoDigits = 10;

    [Authored]
    internal Label? _stickerText;

    [Authored]
    internal int _fontSizeOneDigit = 32;

    [Authored]
    internal int _fontSizeTwoDigits = 22;

    /// <summary>
    /// If set, each enable reads the place from this icon again and replaces the one given to
    /// SetMapInfo.
    /// </summary>
    [Authored]
    internal UIMapDaridIcon? _daridIcon;

    private MapInfo? _mapInfo;
    private int _challengeCount;

    public void SetMapInfo(MapInfo? mapInfo)
    {
        _mapInfo = mapInfo;
        UpdateAll();
    }

    public void UpdateAll()
    {
        // The count must come first, because UpdateSticker only reads the stored number.
        UpdateChallengeCount();
        UpdateSticker();
    }

    /// <summary>Bound to the sticker.</summary>
    public void OnPressed()
    {
        if (_mapInfo is { Map: { } map } place)
            map.OpenChallenges(place);
    }

    protected override void OnEnable()
    {
        if (_daridIcon != null)
            _mapInfo = _daridIcon.MapInfo;
        // Catches up with changes that were missed while the component was disabled and not
        // subscribed.
        UpdateAll();
        ChallengeTools.ChallengeCreatedEvent += OnChallengeCreated;
        ChallengeTools.ChallengeUpdatedEvent += OnChallengeUpdated;
        ChallengeTools.ChallengeFinishedEvent += OnChallengeFinished;
        // Without a profile at this moment, this event stays unsubscribed until the next enable.
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            player.ChallengesUpdatedEvent += OnAllChallengesUpdated;
    }

    protected override void OnDisable()
    {
        if (QuorPlayerProgressionHelper.GetProfile() is { } player)
            player.ChallengesUpdatedEvent -= OnAllChallengesUpdated;
        ChallengeTools.ChallengeCreatedEvent -= OnChallengeCreated;
        ChallengeTools.ChallengeUpdatedEvent -= OnChallengeUpdated;
        ChallengeTools.ChallengeFinishedEvent -= OnChallengeFinished;
    }

    protected override void OnDestroy() => _mapInfo = null;

    private void UpdateChallengeCount()
    {
        if (_mapInfo is not { } place)
            return;
        // A race takes priority over an event. For an event, a challenge counts once if it shares
        // at least one race with it: with event races 1 and 2, a challenge on 2 and 3 adds one,
        // and so does a challenge on 1 and 2. A place with neither gets zero.
        if (place.UsedRace is { } race)
            _challengeCount = ChallengeTools.ComputeNumberOfPlayableChallengesOnRace(race.UniqueID);
        else if (place.UsedEvent is { } contest && QuorPlayerProgressionHelper.GetProfile() is { } player)
            _challengeCount = player.Challenges.Count(challenge => contest.RacesUIDs.Exists(challenge.RacesUIDs.Contains));
        else
            _challengeCount = 0;
    }

    private void UpdateSticker()
    {
        bool isShown = _challengeCount > 0;
        SceneObject.EnableChildren(isShown);
        // The label is optional; the children have already been switched by then.
        if (_stickerText == null)
            return;
        _stickerText.SceneObject.SetActive(isShown);
        _stickerText.Text = $"{_challengeCount}";
        _stickerText.FontSize = _challengeCount < FirstWithTwoDigits ? _fontSizeOneDigit : _fontSizeTwoDigits;
    }

    private void OnChallengeCreated(QuorChallengeProfile.CreationStatus status, QuorChallengeProfile challenge)
    {
        if (status == QuorChallengeProfile.CreationStatus.Success)
            UpdateAll();
    }

    private void OnChallengeUpdated(bool success, QuorChallengeProfile challenge) => OnAllChallengesUpdated(success);

    private void OnChallengeFinished(bool success, RewardList? rewards) => OnAllChallengesUpdated(success);

    /// <summary>
    /// Also serves the update and finish events. A failed request leaves the shown count as it was.
    /// </summary>
    private void OnAllChallengesUpdated(bool success)
    {
        if (success)
            UpdateAll();
    }
}

/// <summary>Images around an icon that glow in one colour.</summary>
public sealed class UIMapDaridIconGlow : Component
{
    [Authored]
    internal List<Image> _imageList = [];

    [Authored]
    internal CanvasGroupFader _imageFader = null!;

    [Authored]
    internal UiRect? _glowRoot; // Stored; nothing reads it.

    public List<Image> ImageList => _imageList;
    public CanvasGroupFader ImageFader => _imageFader;
    public UiRect? GlowRoot => _glowRoot;

    /// <summary>
    /// Replaces the colour of each image instead of blending with it; an empty list changes
    /// nothing.
    /// </summary>
    public void ApplyColor(Color color)
    {
        foreach (Image image in _imageList)
            image.Color = color;
    }
}
