using System.Collections;
using Transitions;
using Zorvik.Inputs;

namespace Zorvik.Kivo.MainMenu.UI;

// Shows the player's progress.
public sealed partial class LeaguePath
{
    /// <summary>Cups at which the next animation starts. -1 sets the bar immediately.</summary>
    private int _tempCupValue = None;
    private int _currentCupPoints = None;

    /// <summary>The highest number of cups that the player has ever had. All rewards up to this number can be collected.</summary>
    private int _highestCupPoints;
    private IReadOnlyCollection<int>? _collected;

    // Positions on the path and the elapsed part of the animation, each from 0 to 1.
    private float _progression;
    private float _highestProgression;
    private float _tmpProgression;
    private float _animationTime;

    private bool _initializeStepState = true;
    private Routine? _animationRoutine;

    public void SetCupValue(int cupPoints, float speed)
    {
        if (cupPoints != _currentCupPoints)
        {
            _currentCupPoints = cupPoints;
            _highestCupPoints = Math.Max(_highestCupPoints, cupPoints);
            _progression = CupPointsToNormalized(cupPoints);
            UpdateProgressBar(speed);
        }
        UpdateMarkers();
    }

    public void SetCupValueInstant(int cupPoints) => _tempCupValue = cupPoints;

    public void SetHighestCupValue(int cupPoints, IReadOnlyCollection<int>? leagueProgressionRewardsConsumed)
    {
        if (leagueProgressionRewardsConsumed is not null)
        {
            _highestCupPoints = cupPoints;
            _collected = leagueProgressionRewardsConsumed;
            if (_animationRoutine is null or { IsDone: true })
                UpdateCollectableRewards();
            // The animation may have passed rewards before it was known which ones were collected.
            else
                foreach (LeagueStepRewardMarker reward in _stepRewardMarkers)
                    if (reward.Reached)
                        UpdateReward(reward, isReached: true);
        }
        float highest = CupPointsToNormalized(cupPoints);
        if (highest <= _highestProgression)
            return;
        _highestProgression = highest;
        UpdateHighestProgressBar();
        if (_animationRoutine is null or { IsDone: true })
            Scroll(_progression);
    }

    /// <summary>Prepares the animation from the best league back to the player's own.</summary>
    public void SetFocusCupPresentation(int minCupvalue, int maxCupValue)
    {
        // Another animation of the bar would override the position.
        StopAnimation();
        _tempCupValue = maxCupValue;
        _currentCupPoints = minCupvalue;
        _progression = CupPointsToNormalized(maxCupValue);
        SetProgression(_progression);
        _leagueMarker.SetValueText(maxCupValue);
        Scroll(_progression);
        SetHighestCupValue(0, null);
    }

    public void PlayLeaguePresentation(Action onLeaguePresentationComplete)
    {
        if (_animationRoutine is null or { IsDone: true })
            _animationRoutine = StartRoutine(AnimateProgressBar(_animationSpeed, onLeaguePresentationComplete));
    }

    public void SkipAnimation() => _animationTime = 1f;

    public void WaitForTransition(float speed)
    {
        if (TransitionManager.TryGetInstance is not { } transition)
            return;
        transition.TransitionFinishedEvent += Run;

        void Run()
        {
            transition.TransitionFinishedEvent -= Run;
            if (this != null && SceneObject.ActiveInHierarchy)
                Animate(speed);
        }
    }

    internal float CupPointsToNormalized(int cupPoints)
    {
        if (cupPoints <= 0)
            return 0f;
        if (_nbStepsTotal < 1)
            ComputeStepNumber();
        if (_nbStepsTotal < 1)
        {
            Logger.LogError(nameof(LeaguePath), "Can't draw league path with 0 leagues or steps, Abort");
            return 0f;
        }
        int place = 0;
        foreach ((int from, int to) in GetSteps())
        {
            // A step that starts and ends at the same cups is complete as soon as it's reached.
            if (to >= cupPoints)
                return (place + (to > from ? (cupPoints - from) / (float)(to - from) : 1f)) / _nbStepsTotal;
            place++;
        }
        return 1f;
    }

    internal int NormalizedToCupPoints(float position)
    {
        if (position <= 0f)
            return 0;
        if (position > 1f)
            return (int)(_leaguePathData!.MaxCupPoints * position);
        float places = position * _nbStepsTotal;
        int place = 0;
        foreach ((int from, int to) in GetSteps())
        {
            if (places < place + 1)
                return (int)MathF.Floor(Maths.Lerp(from, to, places - place));
            place++;
        }
        return _leaguePathData!.MaxCupPoints;
    }

    private IEnumerable<(int From, int To)> GetSteps()
    {
        List<LeaguePathSectionData> sections = Sections;
        for (int i = 0; i < sections.Count; i++)
        {
            int from = sections[i].StartCupPoint;
            foreach (LeagueStepRewardData step in sections[i].StepRewards)
            {
                yield return (from, step.CupCost);
                from = step.CupCost;
            }
            yield return (from, i + 1 < sections.Count ? sections[i + 1].StartCupPoint : _leaguePathData!.MaxCupPoints);
        }
    }

    private void UpdateProgressBar(float speed)
    {
        if (speed > 0f && _tempCupValue >= 0)
        {
            if (SceneObject.ActiveInHierarchy)
                Animate(speed);
            return;
        }
        SetProgression(_progression);
        _leagueMarker.SetValueText(_currentCupPoints != None ? _currentCupPoints : NormalizedToCupPoints(_progression));
        _tempCupValue = _currentCupPoints;
        UpdateMarkers();
        CenterView();
    }

    private void UpdateHighestProgressBar() => _highestProgressBar.SetProgression(ToBar(_highestProgression));

    private void UpdateMarkers()
    {
        foreach (LeagueStepMarker marker in _leagueStepMarkers)
            marker.SetCurrentCupValue(_currentCupPoints);
    }

    /// <summary>Updates which rewards are reached and which can be collected.</summary>
    private void UpdateCollectableRewards()
    {
        foreach (LeagueStepMarker marker in _leagueStepMarkers)
        {
            bool isReached = _highestCupPoints >= marker.CupPoints;
            if (marker is LeagueStepRewardMarker reward)
                UpdateReward(reward, isReached);
            else if (_initializeStepState || isReached != marker.Reached)
            {
                marker.SetReached(isReached);
                (marker as RewardStepMarker)?.PlayUnlockedAnimation();
            }
        }
        _initializeStepState = false;
    }

    private void UpdateReward(LeagueStepRewardMarker reward, bool isReached)
    {
        bool isWaiting = isReached && _collected?.Contains(reward.RewardIndex) == false;
        if (!_initializeStepState && reward.Reached == isReached && reward.Collectable == isWaiting)
            return;
        reward.SetReached(isReached);
        reward.SetCollectable(isWaiting);
        reward.PlayUnlockedAnimation();
    }

    private void Animate(float speed)
    {
        StopAnimation();
        _animationRoutine = StartRoutine(AnimateProgressBar(speed, OnAnimationComplete));
    }

    private void StopAnimation()
    {
        if (_animationRoutine is not { } running || running.IsDone)
            return;
        running.Stop();
        EndAnimation();
    }

    private void EndAnimation()
    {
        _animationRoutine = null;
        if (_skipAnimButton != null)
            _skipAnimButton.SceneObject.SetActive(false);
        if (_soundIncrementPoint != null)
            _soundIncrementPoint.Stop();
    }

    /// <summary>Animates the bar, with a sound for each league and reward that it reaches.</summary>
    private IEnumerator AnimateProgressBar(float speed, Action? onAnimationComplete)
    {
        if (_skipAnimButton != null)
            _skipAnimButton.SceneObject.SetActive(true);
        else
            Logger.LogWarning(nameof(LeaguePath), "Skip button is null, Might want to fix that");
        UnRegisterCursorHints();
        float start = CupPointsToNormalized(_tempCupValue);
        float destination = CupPointsToNormalized(_currentCupPoints);
        _tmpProgression = start;
        _animationTime = 0f;
        int previous = None;
        bool isMoving = true;
        while (isMoving)
        {
            _animationTime = MathF.Min(_animationTime + Clock.FrameTime * speed, 1f);
            isMoving = _animationTime < 1f;
            float ratio = isMoving && _animationEase is not null ? _animationEase.Evaluate(_animationTime) : 1f;
            if (_animationEase is null)
            {
                Logger.LogWarning(nameof(LeaguePath), "Something went wrong with the animation, abort");
                isMoving = false;
            }
            _tmpProgression = Maths.Lerp(start, destination, ratio);
            if (start != destination && _soundIncrementPoint is { IsPlaying: false } running)
                running.Play();
            int cups = isMoving ? NormalizedToCupPoints(_tmpProgression) : _currentCupPoints;
            if (cups <= _currentCupPoints)
            {
                Pass(previous, cups);
                previous = cups;
            }
            if (!IsMarkerSelected())
                Scroll(_tmpProgression);
            SetProgression(_tmpProgression);
            _leagueMarker.SetValueText(cups);
            yield return null;
        }
        _tempCupValue = _currentCupPoints;
        _progression = destination;
        // The skip button disappears, so the menu must select another one.
        bool isSkipSelected = _skipAnimButton != null && ReferenceEquals(EventSystem.Current?.Selected, _skipAnimButton.SceneObject);
        EndAnimation();
        RegisterCursorHints();
        UpdateCollectableRewards();
        if (isSkipSelected)
            Common.MainMenu.MainMenu.Current?.UIMainMenu?.RefreshSelection();
        onAnimationComplete?.Invoke();
    }

    /// <summary>Returns whether the player has selected a marker with keys or a gamepad. The path must not scroll away from it.</summary>
    private bool IsMarkerSelected() =>
        InputManager.UsesSelection
        && EventSystem.Current?.Selected is { } selected
        && selected != null
        && selected.Transform.IsChildOf(_leagueProgressionContainer);

    private void Pass(int previous, int cups)
    {
        foreach (LeagueStepMarker marker in _leagueStepMarkers)
        {
            if (marker.CupPoints <= previous || marker.CupPoints > cups)
                continue;
            if (_soundUnlockStep != null)
                _soundUnlockStep.Play();
            if (marker is LeagueStepRewardMarker reward)
                UpdateReward(reward, isReached: true);
            else if (marker is LeagueRewardMarker league)
            {
                league.SetReached(true);
                league.PlayUnlockedAnimation();
            }
        }
    }

    private void OnAnimationComplete() => UpdateMarkers();

    private void SetProgression(float progression)
    {
        _progressBar.SetProgression(ToBar(progression));
        _leagueMarker.SetProgression(ToBar(progression));
    }

    private float ToBar(float progression) => Maths.Lerp(_minMaxCursor.X, _minMaxCursor.Y, progression);
}
