/*
 * Drives the animation that follows a claim, with one state container per moving row. The row's
 * callback starts the reward flight, and the row's end event then puts the next achievement into
 * _displayableAchievements and starts two overlapping slides. Setting a container to Finished
 * raises a static event, whose handler takes it out of _currentAnimations and requests a rebuild
 * once none are left. The menu postpones rebuilding while that list has entries, so a path that
 * never reaches Finished would block the list.
 */
using System.Collections;
using Zorvik.Achievements;

namespace Zorvik.UI;

// Animates a claimed reward. Then its row slides out to the left, and the next achievement of the chain slides in from the right.
public sealed partial class UIAchievementMenu
{
    /// <summary>
    /// A claimed row goes through these in order. A row sliding in skips the two reward states.
    /// Either can jump to Finished when its animation is cut short.
    /// </summary>
    public enum AnimationState
    {
        Unstarted = 0,
        RewardStarted = 1,
        RewardEnded = 2,
        SlideStarted = 3,
        SlideEnded = 4,
        Finished = 5,
    }

    private readonly List<AchievementAnimationContainer> _currentAnimations = [];

    /// <summary>Rows that slide in from the right. The list replaces them once they have arrived.</summary>
    private readonly List<AchievementItem> _temporaryAchievementItemList = [];

    /// <summary>Returns 0 before the first edge and 1 after the second edge. Between them, the value rises smoothly.</summary>
    public static float Smootherstep(float edge0, float edge1, float x)
    {
        // The edges must differ, or this divides by zero. The slides only call it while time is
        // below the duration, which is therefore positive. A t of 0.25 gives about 0.104, and 0.5
        // gives 0.5.
        float t = Maths.Clamp01((x - edge0) / (edge1 - edge0));
        return t * t * t * (t * (6f * t - 15f) + 10f);
    }

    /// <summary>
    /// The row calls this before it asks the manager to consume the achievement, so whether the
    /// claim succeeded is only checked after the reward flight.
    /// </summary>
    private void OnAchievementItemConsumed(AchievementItem item) => StartRewardAnimation(CreateAchievementAnimation(item));

    private AchievementAnimationContainer CreateAchievementAnimation(AchievementItem item)
    {
        var animation = new AchievementAnimationContainer(item);
        _currentAnimations.Add(animation);
        return animation;
    }

    private void StartRewardAnimation(AchievementAnimationContainer claim)
    {
        claim.State = AnimationState.RewardStarted;
        claim.Item.RewardAnimationEnd += OnAchievementItemRewardAnimationEnded;
        claim.Item.InitializeRewardAnimation(_body);
    }

    private void OnAchievementItemRewardAnimationEnded(AchievementItem item)
    {
        // A row that is released early raises the event without clearing its listeners, so without
        // this it could be handled twice.
        item.RewardAnimationEnd -= OnAchievementItemRewardAnimationEnded;
        item.TerminateRewardAnimation();
        if (GetContainerFromItem(item) is not { } claim)
            return;
        claim.State = AnimationState.RewardEnded;
        // The event also comes from rows released while the menu is closing. Then there is nothing
        // to slide.
        if (!IsEnabled() || item.CurrentAchivement is not { } claimed || _displayableAchievements is not { } achievements)
        {
            claim.State = AnimationState.Finished;
            return;
        }
        int index = achievements.IndexOf(claimed);
        // Keep the row if the claim was refused or the chain has no next achievement.
        if (index < 0 || FindNextAchievement(claimed) is not { } next)
        {
            claim.State = AnimationState.Finished;
            return;
        }
        // The rebuild reuses this list while the menu stays open, so the next achievement takes
        // the claimed one's place without a new sort.
        achievements[index] = next;
        AchievementItem comer = Clone(_gridLayout.ItemTemplate!, _gridLayout.Transform).GetComponent<AchievementItem>()!;
        comer.SceneObject.SetActive(true);
        // Starts one row width to the right, so that sliding left by the width ends on the old
        // row's place: from 600 to 0 for a width of 600.
        comer.UiRect.LocalPosition = item.UiRect.LocalPosition + new Vector3(item.UiRect.Size.X, 0f, 0f);
        _temporaryAchievementItemList.Add(comer);
        InitializeAchievementItem(comer, next);
        // This row is only for the animation. The list creates the real row afterwards.
        comer.Interactable = comer._rewardButton.Interactable = false;
        // The new row's container is registered before the routine starts. If the old row finishes
        // early, the list is therefore not empty and no rebuild interrupts the routine.
        StartRoutine(AnimateSwitchAchievementItem(claim, index, CreateAchievementAnimation(comer)));
    }

    private static Achievement? FindNextAchievement(Achievement claimed)
    {
        if (Manager is not { } manager || manager.GetAchievementState(claimed) != AchievementState.Consumed)
            return null;
        // An inactive next achievement counts as the end of the chain.
        return manager.RetrieveChildAchievement(claimed) is { IsActive: true } next ? next : null;
    }

    private IEnumerator AnimateSwitchAchievementItem(AchievementAnimationContainer leaver, int index, AchievementAnimationContainer comer)
    {
        // Not awaited, so that the slides overlap. With the authored 1.5 and 1 seconds, the new
        // row starts after 1 second, the old one is gone at 1.5, and all ends at about 2.5.
        StartRoutine(SwipeOutOldAchievementItem(leaver, index));
        for (float time = 0f; time < _delayBetweenAnimations && leaver.State != AnimationState.Finished; time += Clock.UnscaledFrameTime)
            yield return null;
        yield return SwipeInNewAchievementItem(leaver, comer);
        leaver.State = comer.State = AnimationState.Finished;
    }

    private IEnumerator SwipeOutOldAchievementItem(AchievementAnimationContainer leaver, int index)
    {
        leaver.State = AnimationState.SlideStarted;
        float width = leaver.Item.UiRect.Size.X;
        float time = 0f;
        while (time < _translationAnimationDuration && leaver.State == AnimationState.SlideStarted)
        {
            _gridLayout.MoveCellOtherAxis(index, -width * Smootherstep(0f, _translationAnimationDuration, time));
            yield return null;
            time += Clock.UnscaledFrameTime;
        }
        // The cell was released or the menu hidden during the slide, so the index may now belong
        // to another row. Leave the cell alone.
        if (leaver.State != AnimationState.SlideStarted)
            yield break;
        // The loop ends before it draws the full distance, so set the final position here.
        _gridLayout.MoveCellOtherAxis(index, -width);
        leaver.State = AnimationState.SlideEnded;
    }

    /// <summary>Slides the row in from the right. Stops early if the old row is scrolled out of sight.</summary>
    private IEnumerator SwipeInNewAchievementItem(AchievementAnimationContainer leaver, AchievementAnimationContainer comer)
    {
        comer.State = AnimationState.SlideStarted;
        UiRect row = comer.Item.UiRect;
        float begin = row.LocalPosition.X;
        float width = row.Size.X;
        float time = 0f;
        while (time < _translationAnimationDuration && leaver.State != AnimationState.Finished)
        {
            row.LocalPosition = new Vector3(
                begin - width * Smootherstep(0f, _translationAnimationDuration, time),
                row.LocalPosition.Y,
                row.LocalPosition.Z
            );
            yield return null;
            time += Clock.UnscaledFrameTime;
        }
        comer.State = AnimationState.SlideEnded;
    }

    private AchievementAnimationContainer? GetContainerFromItem(AchievementItem item) => _currentAnimations.Find(each => each.Item == item);

    /// <summary>
    /// Called when the list releases a cell. Finishing a sliding row's container also ends the
    /// loops that watch its state. Rows without an animation are ignored.
    /// </summary>
    private void RemoveAchievementAnimation(AchievementItem item)
    {
        if (GetContainerFromItem(item) is { } animation)
            animation.State = AnimationState.Finished;
    }

    /// <summary>Rebuilds the list when the last animation has ended.</summary>
    private void OnAnimationChangedState(AchievementAnimationContainer animation, AnimationState state, AnimationState former)
    {
        // The event is static, so it can report a container that this menu doesn't hold or has
        // already removed. Remove returns false for those, and no rebuild is requested.
        if (state == AnimationState.Finished && _currentAnimations.Remove(animation) && _currentAnimations.Count == 0)
            InitializeMenu(keepPositionInScrollRect: true);
    }

    private void ClearTemporaryItems()
    {
        foreach (AchievementItem item in _temporaryAchievementItemList)
        {
            if (item == null)
                continue;
            // Detach the row first, because the list treats all its children as cells.
            item.Transform.SetParent(null, keepWorldPlace: false);
            Destroy(item.SceneObject);
        }
        _temporaryAchievementItemList.Clear();
    }

    /// <summary>The animation state of one row.</summary>
    public sealed class AchievementAnimationContainer(AchievementItem item)
    {
        private static Listeners<Action<AchievementAnimationContainer, AnimationState, AnimationState>> _animationChangedState;

        private AnimationState _state;

        /// <summary>
        /// Static listeners would otherwise outlive the game loop.
        /// </summary>
        static AchievementAnimationContainer() => GameLoop.Ended += static () => _animationChangedState = default;

        /// <summary>Raised with the new state and the previous one.</summary>
        public static event Action<AchievementAnimationContainer, AnimationState, AnimationState> AnimationChangedState
        {
            add => _animationChangedState.Add(value);
            remove => _animationChangedState.Remove(value);
        }

        public AchievementItem Item => item;

        public AnimationState State
        {
            get => _state;
            set
            {
                AnimationState former = _state;
                // Setting the same state again raises nothing, so finishing a container twice in a
                // row is harmless.
                if (former == value)
                    return;
                // Stored before the event, so that handlers that read State see the new value.
                _state = value;
                _animationChangedState.Alive?.Invoke(this, value, former);
            }
        }
    }
}
