/*
 * Puts one or two rewards directly into the slots, and from the third on hides both slots and lets
 * the pages show the whole list.
 */
namespace Zorvik.UI;

/// <summary>Shows one or two rewards in fixed slots, and more than that on pages.</summary>
internal static class RewardSlots
{
    private const int Fixed = 2;

    public static void Show(
        List<Reward> rewards,
        UIRewardItem first,
        UIRewardItem second,
        ScrollRectSnap? pages,
        GridLayoutGroupDynamic? content
    )
    {
        bool scrolls = rewards.Count > Fixed;
        pages?.SceneObject.SetActive(scrolls);
        ShowIn(first, 0);
        ShowIn(second, 1);
        if (!scrolls || pages is null || content is null)
            return;
        // Both counts must be set before the Reinit calls that rebuild the layout.
        pages.NbElement = content.NbVirtualChildren = rewards.Count;
        content.Reinit(keepPosition: false);
        pages.Reinit();

        void ShowIn(UIRewardItem place, int index)
        {
            // Hidden first, so a slot without a reward stays empty: with one reward, index 1 fails
            // the test below.
            place.SceneObject.SetActive(false);
            if (!scrolls && index < rewards.Count)
                place.SetReward(rewards[index]);
        }
    }
}
