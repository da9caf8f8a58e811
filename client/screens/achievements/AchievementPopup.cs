/*
 * Shows completed achievements as popups, one at a time. The manager clones and fills a popup as
 * soon as an achievement completes, then adds it to a queue whose first entry is the one on
 * screen. That popup slides in, counts down, fades out and raises PopupVanished. The manager then
 * destroys it and starts the next, or hides the canvas when the queue is empty. InitializePopup
 * must come before StartPopup, because it sets the slide's direction.
 */
using NewContent;
using Zorvik.Localization;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Achievements.UI;

/// <summary>Announces one achievement: slides in, stays for a while and fades out.</summary>
public sealed class AchievementPopup : Component
{
    [Authored]
    internal RectTranslator _popupTranslator = null!;

    [Authored]
    internal AlphaAnimator _popupAlphaAnimator = null!;

    [Authored]
    internal float _verticalTranslationDistance = 180f;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _timeBeforeVanish = 2f;

    [Authored]
    internal Label _popupTitle = null!;

    [Authored]
    internal Label _popupDescription = null!;

    [Authored]
    internal RawImage? _popupIcon;

    /// <summary>
    /// Seconds until the fade begins. float.MaxValue means that no countdown is running.
    /// </summary>
    private float _left = float.MaxValue;
    private Achievement? _achievement;

    /// <summary>Keeps the icon loaded while it is shown.</summary>
    private BundledRessourceContainer<Texture>? _icon;
    private Listeners<Action<AchievementPopup>> _popupVanished;

    public event Action<AchievementPopup> PopupVanished
    {
        add => _popupVanished.Add(value);
        remove => _popupVanished.Remove(value);
    }

    /// <summary>
    /// Also used by the rows of the achievement list, so a change of the path affects both.
    /// </summary>
    public static string GetIconPath(string iconName) => $"GUI/SpritesBundles/Achievements/Common_Achievement_{iconName}";

    public void InitializePopup(Achievement achievement)
    {
        // An achievement without an image keeps the icon set in the template.
        if (achievement.Image.Length > 0)
            LoadSprite(GetIconPath(achievement.Image));
        _achievement = achievement;
        Write();
        InitializeRectTranslator(achievement.Anchor);
    }

    /// <summary>Sets the direction in which the popup slides onto the screen.</summary>
    public void InitializeRectTranslator(Achievement.PopupAnchor anchor) =>
        _popupTranslator.EndRelativePosition = new Vector3(
            0f,
            anchor == Achievement.PopupAnchor.Bottom ? _verticalTranslationDistance : -_verticalTranslationDistance,
            0f
        );

    public void StartPopup()
    {
        // The handler removes itself when the slide ends, so a later call would not leave two
        // subscriptions.
        _popupTranslator.AnimFinished += OnTranslatorAnimationFinished;
        _popupTranslator.Play();
    }

    protected override void OnFirstFrame()
    {
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent += OnLanguageChanged;
        // The language may have changed since InitializePopup.
        Write();
    }

    protected override void OnDestroy()
    {
        // The language manager can outlive the popup and would otherwise keep calling it.
        if (LanguageManager.TryGetInstance is { } languages)
            languages.LanguageChangedEvent -= OnLanguageChanged;
        _icon?.Delete();
        _icon = null;
        base.OnDestroy();
    }

    protected override void OnFrame()
    {
        // The first test keeps the subtraction from running without a countdown. Unscaled time is
        // used, so slowing the game clock doesn't prolong the popup: 2 seconds at 0.016 per frame
        // take about 125 frames.
        if (_left == float.MaxValue || (_left -= Clock.UnscaledFrameTime) > 0f)
            return;
        // Disarm the countdown first, or the next frame would start the fade again.
        _left = float.MaxValue;
        StartVanish();
    }

    private void OnLanguageChanged(string language) => Write();

    /// <summary>
    /// Does nothing until InitializePopup has set the achievement. It runs again on a language
    /// change, which is why the achievement is kept.
    /// </summary>
    private void Write()
    {
        if (_achievement is { } achievement)
        {
            _popupTitle.Text = GetTextOrId(achievement.Name);
            _popupDescription.Text = GetTextOrId(achievement.Description);
        }
    }

    private void StartVanish()
    {
        _popupAlphaAnimator.AnimationEnded += OnAlphaAnimatorFinished;
        _popupAlphaAnimator.StartAlphaAnimator();
    }

    private void LoadSprite(string path)
    {
        if (_popupIcon == null)
            return;
        // The icon stays hidden until its texture arrives, so that no previous image shows
        // meanwhile.
        _popupIcon.SceneObject.SetActive(false);
        _icon?.Delete();
        _icon = new BundledRessourceContainer<Texture>(path, OnSpriteLoaded);
        _icon.LoadRessource();
    }

    private void OnSpriteLoaded(Texture texture)
    {
        // Only LoadSprite passes this callback, and it returns early if there is no icon.
        _popupIcon!.Texture = texture;
        _popupIcon.SceneObject.SetActive(true);
    }

    private static string GetTextOrId(string id) => LocalizationTools.GetText(id) is { Length: > 0 } text ? text : id;

    private void OnTranslatorAnimationFinished(bool isAtEnd)
    {
        _popupTranslator.AnimFinished -= OnTranslatorAnimationFinished;
        // The countdown starts after the slide, so the slide's duration is not part of
        // _timeBeforeVanish.
        _left = _timeBeforeVanish;
    }

    private void OnAlphaAnimatorFinished()
    {
        _popupAlphaAnimator.AnimationEnded -= OnAlphaAnimatorFinished;
        // Must stay last, because the manager destroys this popup in its handler.
        _popupVanished.Alive?.Invoke(this);
    }
}

/// <summary>Announces achievements one after the other, above every screen.</summary>
public sealed class AchievementPopupManager : Component
{
    [Authored]
    internal AchievementPopup _popupTemplate = null!;

    [Authored]
    internal UiRect _bottomAnchor = null!;

    [Authored]
    internal UiRect _topAnchor = null!;

    /// <summary>Inactive while there is nothing to show.</summary>
    [Authored]
    internal Canvas _canvas = null!;

    private readonly List<AchievementPopup> _popupList = [];

    protected override void OnFirstFrame()
    {
        if (AchievementManager.TryGetInstance is { } manager)
            manager.AchievementComplete += OnAchievementComplete;
    }

    protected override void OnDestroy()
    {
        if (AchievementManager.TryGetInstance is { } manager)
            manager.AchievementComplete -= OnAchievementComplete;
        base.OnDestroy();
    }

    private void OnAchievementComplete(Achievement achievement, QuorAchievementProfile record)
    {
        NewContentManager.TryGetInstance?.AddNewContent(
            NewContentHashFactory.GenerateAchievementItemHash(record),
            NodeSpecificType.AchievementItem,
            1
        );
        _canvas.SceneObject.SetActive(true);
        AchievementPopup popup = Clone(_popupTemplate, GetCorrectAnchor(achievement));
        popup.SceneObject.SetActive(true);
        popup.InitializePopup(achievement);
        QueuePopup(popup);
    }

    /// <summary>
    /// Chooses the popup's parent. The same anchor value sets the slide's direction in the popup,
    /// so a bottom popup moves up by 180 and a top one down by 180 with the authored distance.
    /// </summary>
    private UiRect GetCorrectAnchor(Achievement achievement) =>
        achievement.Anchor == Achievement.PopupAnchor.Bottom ? _bottomAnchor : _topAnchor;

    private void QueuePopup(AchievementPopup popup)
    {
        _popupList.Add(popup);
        // The popup on screen stays in the list until it has vanished, so a count of 1 means that
        // nothing else is showing. If three achievements complete together, the first starts at
        // once, and the others see counts of 2 and 3 and wait.
        if (_popupList.Count == 1)
            DisplayTopPopup();
    }

    private void DisplayTopPopup()
    {
        UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.Congratulations);
        _popupList[0].PopupVanished += OnTopPopupVanished;
        _popupList[0].StartPopup();
    }

    private void OnTopPopupVanished(AchievementPopup popup)
    {
        // Remove it before the count is checked, so that the next popup moves to index 0, where
        // DisplayTopPopup expects it.
        _popupList.Remove(popup);
        Destroy(popup.SceneObject);
        if (_popupList.Count > 0)
            DisplayTopPopup();
        else
            _canvas.SceneObject.SetActive(false);
    }
}
