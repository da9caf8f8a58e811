using System.Collections;
using Zorvik.Achievements;

namespace Zorvik.UI;

// What the player sees of a claim: the reward flies off, the row leaves to the left, and the next achievement of its row comes from the right.
public sealed partial class UIAchievementMenu
{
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

    /// <summary>Rows that come from the right. The list shows the same once they are there.</summary>
    private readonly List<AchievementItem> _temporaryAchievementItemList = [];

    /// <summary>0 before the first edge, 1 behind the second, and without a jolt between them.</summary>
    public static float Smootherstep(float edge0, float edge1, float x)
    {
        float t = Maths.Clamp01((x - edge0) / (edge1 - edge0));
        return t * t * t * (t * (6f * t - 15f) + 10f);
    }

    private void OnAchievementItemConsumed(AchievementItem item)
    {
        var claim = new AchievementAnimationContainer(item);
        _currentAnimations.Add(claim);
        claim.State = AnimationState.RewardStarted;
        item.RewardAnimationEnd += OnAchievementItemRewardAnimationEnded;
        item.InitializeRewardAnimation(_body);
    }

    private void OnAchievementItemRewardAnimationEnded(AchievementItem item)
    {
        item.RewardAnimationEnd -= OnAchievementItemRewardAnimationEnded;
        item.TerminateRewardAnimation();
        if (_currentAnimations.Find(each => each.Item == item) is not { } claim) return;
        claim.State = AnimationState.RewardEnded;
        if (!SceneObject.ActiveInHierarchy || item.CurrentAchivement is not { } achievement || _displayableAchievements is not { } known
            || known.IndexOf(achievement) is not (>= 0 and var index) || Manager?.RetrieveChildAchievement(achievement) is not { IsActive: true } next)
        {
            RemoveAchievementAnimation(item);
            return;
        }
        known[index] = next;
        AchievementItem comer = Clone(_gridLayout.ItemTemplate!, _gridLayout.Transform).GetComponent<AchievementItem>()!;
        comer.SceneObject.SetActive(true);
        comer.Interactable = false;
        comer.UiRect.LocalPosition = item.UiRect.LocalPosition + new Vector3(item.UiRect.Size.X, 0f, 0f);
        _temporaryAchievementItemList.Add(comer);
        InitializeAchievementItem(comer, next);
        StartRoutine(AnimateSwitchAchievementItem(claim, index, comer));
    }

    private IEnumerator AnimateSwitchAchievementItem(AchievementAnimationContainer leaver, int index, AchievementItem comer)
    {
        leaver.State = AnimationState.SlideStarted;
        float width = leaver.Item.UiRect.Size.X, begin = comer.UiRect.LocalPosition.X, all = _delayBetweenAnimations + _translationAnimationDuration;
        for (float time = 0f; time < all && leaver.State != AnimationState.Finished; time += Clock.UnscaledFrameTime)
        {
            _gridLayout.MoveCellOtherAxis(index, -width * Smootherstep(0f, _translationAnimationDuration, time));
            Vector3 place = comer.UiRect.LocalPosition;
            place.X = begin - width * Smootherstep(0f, _translationAnimationDuration, time - _delayBetweenAnimations);
            comer.UiRect.LocalPosition = place;
            yield return null;
        }
        leaver.State = AnimationState.SlideEnded;
        RemoveAchievementAnimation(leaver.Item);
    }

    /// <summary>The list is up to date again once the last one has ended.</summary>
    private void RemoveAchievementAnimation(AchievementItem item)
    {
        if (_currentAnimations.Find(each => each.Item == item) is not { } claim) return;
        _currentAnimations.Remove(claim);
        claim.State = AnimationState.Finished;
        InitializeMenu(keepPositionInScrollRect: true);
    }

    private void ClearTemporaryItems()
    {
        foreach (AchievementItem item in _temporaryAchievementItemList)
        {
            if (item == null) continue;
            // The list takes all that lies in it for its own.
            item.Transform.SetParent(null, keepWorldPlace: false);
            Destroy(item.SceneObject);
        }
        _temporaryAchievementItemList.Clear();
    }

    /// <summary>A claimed row on its way.</summary>
    private sealed class AchievementAnimationContainer(AchievementItem item)
    {
        public AchievementItem Item => item;
        public AnimationState State { get; set; }
    }
}
