/*
 * Tracks whether a league path reward can be collected or has been consumed, and animates its
 * images to match. SetCollectable drives it: it stores the flag, shows or hides the button and
 * derives the consumed state from Reached. A button press hides the button, then calls
 * CollectRewards, which is empty here for subclasses to override. One routine handle is shared, so
 * a new animation, Empty or destruction stops the one that is running.
 */
using System.Collections;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>A reward on the league path that fills with colour when the player has it.</summary>
public abstract class RewardStepMarker : LeagueStepMarker
{
    /// <summary>Images that fill with colour: the first one gradually, the second immediately.</summary>
    [Authored]
    internal List<Image> _images = [];

    [Authored]
    internal Button? _rewardButton;

    [Authored]
    internal AnimationCurve _animationEase = AnimationCurve.Smooth((0f, 0f), (1f, 1f));

    /// <summary>In real seconds.</summary>
    [Authored]
    internal float _initialDelayInSeconds = 0.5f;

    private bool _collectable;
    private bool _consumed;
    private RoutineEx? _routineEx;

    public bool Collectable => _collectable;
    public bool Consumed => _consumed;

    public override void SetCupsAndPosition(int cupPoints, int pixelPosX)
    {
        base.SetCupsAndPosition(cupPoints, pixelPosX);
        // Runs after the base call because it reads Reached. A reached marker therefore counts as
        // consumed until SetCollectable(true) is called.
        SetCollectable(false);
    }

    public virtual void SetConsumedState(bool consumed) => _consumed = consumed;

    /// <summary>Plays the animation of a reward that has been collected.</summary>
    public virtual void PlayUnlockedAnimation()
    {
        if (!_consumed)
            return;
        RoutineManager.Stop(_routineEx);
        _routineEx = RoutineManager.Start(ConsumedAnimation(1f, fill: true));
    }

    public virtual void RegisterReward()
    {
        if (_rewardButton == null)
            return;
        // Each enabling registers again, so without this one press would collect several times. It
        // also drops listeners that other code added to the button.
        _rewardButton.Clicked.RemoveAllListeners();
        _rewardButton.Clicked.AddListener(OnRewardButtonPressed);
    }

    public virtual void OnRewardButtonPressed()
    {
        EnableRewardButton(false);
        CollectRewards();
    }

    public virtual void CollectRewards() { }

    public virtual void SetCollectable(bool collectable)
    {
        _collectable = collectable;
        EnableRewardButton(collectable);
        // A reached marker is consumed when not collectable; an unreached one is not consumed
        // either way.
        SetConsumedState(Reached && !collectable);
    }

    public virtual void EnableRewardButton(bool enable)
    {
        if (_rewardButton != null)
            _rewardButton.SceneObject.SetActive(enable);
        if (enable)
            RegisterReward();
    }

    /// <summary>Resets the images to empty.</summary>
    protected void Empty()
    {
        // Stop first, or a running animation would overwrite the zero on its next frame.
        RoutineManager.Stop(_routineEx);
        foreach (Image image in _images)
            image.FillAmount = 0f;
    }

    protected override void OnDestroy() => RoutineManager.Stop(_routineEx);

    private IEnumerator ConsumedAnimation(float speed, bool fill)
    {
        if (_images.Count == 0)
            yield break;
        float from = _images[0].FillAmount;
        float to = fill ? 1f : 0f;
        float time = 0f;
        if (fill && _images.Count > 1)
            _images[1].FillAmount = 1f;
        if (from != to)
            yield return _initialDelayInSeconds;
        while (_images[0].FillAmount != to)
        {
            time = MathF.Min(time + Clock.FrameTime * speed, 1f);
            // Assigning the exact target at time 1 ends the loop whatever the curve returns. At
            // speed 1 with frames of 0.25 seconds, time runs 0.25, 0.5, 0.75, 1.
            _images[0].FillAmount = time < 1f ? Maths.Lerp(from, to, _animationEase.Evaluate(time)) : to;
            yield return null;
        }
        if (!fill && _images.Count > 1)
            _images[1].FillAmount = to;
    }
}
