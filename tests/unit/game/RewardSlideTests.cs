using Rewards;
using Zorvik.Assets.Series;
using Zorvik.UI;
using static GameManager;

namespace Zorvik.Tests.Game;

public sealed class RewardSlideTests : ShippedGameTest
{
    /// <summary>Each contest has a slide with three layers: its background, its emblem and the cars.</summary>
    [Fact]
    public void ContestRewardMessageShowsASlideForEachContest()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        for (int i = 0; i < 3; i++)
        {
            RewardMessageManager.Instance.EnqueueReward(
                new RewardListEvent
                {
                    Event = SeriesIds.MapContests + i,
                    Rank = i + 1,
                    DeliveryType = RewardDeliveryType.Daily,
                    Rewards = { new Reward(Consumable.ResourcePoint, 100) },
                }
            );
        }
        RewardMessageManager.Instance.ShowRewards();
        StepFrames(30);
        UIRewardDiapos slides = Scenes.FindComponent<RewardMessageUI>()!._rewardDiapos!;
        UiRect? cell = slides._diaposContent.GetActiveChildById(0);
        Assert.True(
            cell is not null,
            $"{slides.SceneObject.ActiveInHierarchy} {slides._diaposContent.NbVirtualChildren} {slides._diaposContent.RectChildrens.Count} {slides._diaposScroll.UiRect.Size} {slides._diaposScroll.Content!.Size}"
        );
        UIRewardDiapoItem slide = cell!.GetComponent<UIRewardDiapoItem>()!;
        Await(
            () =>
                Array.TrueForAll([slide._diapoBackground, slide._diapoBlazon, slide._diapoCars], static layer =>
                    layer.Enabled && layer.Sprite is not null
                ),
            "the layers"
        );
        Assert.Equal(3, slides.GetComponent<PageCount>()!._panelDot.GetComponentsInChildren<Image>().Length);

        // Closing the message removes the dots. Only their template remains.
        Scenes.FindComponent<RewardMessageUI>()!.Hide();
        StepFrames(2);
        Assert.Single(slides.GetComponent<PageCount>()!._panelDot.GetComponentsInChildren<Image>(includeInactive: true));
    }
}
