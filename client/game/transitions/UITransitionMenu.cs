using System.Collections;
using RaceData;
using Zorvik.UI;

namespace Transitions;

/// <summary>The loading screen, with a progress bar, a tip, and images that fit the next mode.</summary>
public partial class UITransitionMenu : IMenu
{
    public enum BottomInformation
    {
        None = 0,
        Tips = 1,

        /// <summary>The progress of files that arrive from the server.</summary>
        NFIUpdate = 2,
    }

    private const float FadeOutSeconds = 0.25f;

    [Authored]
    internal Image _loadingIcon = null!;

    [Authored]
    internal Label _loadingPercentage = null!;

    [Authored]
    internal UiRect _contentAnchor = null!;

    [Authored]
    internal LoadingParameters _loadingParameters = null!;

    /// <summary>The container of each <see cref="BottomInformation"/>, in the order of its values. Null if a value has no container.</summary>
    [Authored(isOptional: true)]
    internal UiRect?[] _bottomTransforms = [];

    private bool _duringTransition;
    private TransitionParameters? _currentParameters;
    private BundledMenuContainer<TransitionContent>? _contentBundleContainer;
    private BottomInformation _displayedBottomInformation;

    public UiRect ContentAnchor => _contentAnchor;
    public TransitionParameters? CurrentParameters => _currentParameters;

    public override void EnableUI(bool enable)
    {
        base.EnableUI(enable);
        if (!enable)
            Camera.IsScreenCovered = false;
    }

    public void InitializeTransition(TransitionParameters parameters)
    {
        _duringTransition = true;
        _currentParameters = parameters;
        Show();
        // The loading screen hides the scenes that load in the meantime.
        Camera.IsScreenCovered = true;
        DisplayBottomInformation(BottomInformation.None);
        RetrieveAdequateTip();
        LoadTransitionContent();
        ShowTipWhenReadable();
        SubscribeToFiles();
        StartProgress();
    }

    /// <summary>Completes the progress bar. Then fades out the loading screen, unless a fade to black follows.</summary>
    /// <param name="cut">Whether to skip both animations.</param>
    public IEnumerator TerminateTransition(bool cut)
    {
        _duringTransition = false;
        if (_currentParameters != null)
            _currentParameters.SetFirstLaunch();
        if (cut)
            yield break;
        bool givesWay = TransitionManager.TryGetInstance is { ShouldCrossfade: false };
        // Start to draw the scene: its first frames are slow, and the loading screen still hides them.
        if (givesWay)
            Camera.IsScreenCovered = false;
        _fastForwardAnimationRoutine = RoutineManager.Start(FastForwardAnimation());
        yield return _fastForwardAnimationRoutine;
        for (float time = 0f; givesWay && time < FadeOutSeconds; time += Clock.UnscaledFrameTime)
        {
            Alpha = 1f - time / FadeOutSeconds;
            yield return null;
        }
    }

    protected virtual void LoadTransitionContent()
    {
        string path = _currentParameters!.DefaultContentBundlePath;
        if (_currentParameters.IsRaceParameter && TransitionManager.Instance.CommonRaceParameters is { } races)
            path = races.GetDefaultContentBundlePath(GetCurrentRoadType());
        if (_currentTip is { SpecificContentBundlePath.Length: > 0 } tip)
            path = tip.SpecificContentBundlePath;
        if (path.Length == 0)
            return;
        _contentBundleContainer = new BundledMenuContainer<TransitionContent>(_contentAnchor, path, static content => content.Initialize());
        _contentBundleContainer.LoadMenu();
    }

    protected override void OnDestroy()
    {
        UnsubscribeFromLanguage();
        UnsubscribeFromFiles();
        DisplayBottomInformation(BottomInformation.None);
        StopProgress();
        _currentParameters = null;
        _contentBundleContainer?.Delete();
        _contentBundleContainer = null;
        base.OnDestroy();
    }

    private void DisplayBottomInformation(BottomInformation kind)
    {
        _displayedBottomInformation = kind;
        for (int i = 0; i < _bottomTransforms.Length; i++)
            if (_bottomTransforms[i] != null)
                _bottomTransforms[i]!.SceneObject.SetActive(i == (int)kind);
    }

    private static RoadType GetCurrentRoadType() =>
        TransitionManager.TryGetInstance?.RuntimeData?.RuntimeData is RaceModeData { Race: { } race }
            ? race.GetRoadType()
            : RoadType.Normal;
}
