using Database;
using Purchase;
using Zorvik.Assets.Screens.Rewards;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.UI;

namespace Zorvik.Visual;

/// <summary>Things that players are given, each in its screen.</summary>
public abstract class RewardScene : GameScreen
{
    private protected static KivoRewardFeedbackManager Reveal => KivoRewardFeedbackManager.Instance;

    protected sealed override void Show()
    {
        new SceneObject("Research", typeof(Kivo.ResearchAndDevelopment.UI.RnDIconCache));
        Place.SceneObject.SetActive(false);
        RewardPopups.Add(Place);
        Place.SceneObject.AddComponent<PopupManager>();
        Place.SceneObject.SetActive(true);
        Give();
    }

    protected abstract void Give();

    private protected static void GiveItem(PurchaseType type, int place = 0)
    {
        Reveal.AddItemRewardFeedback(DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!.Items.Where(item => item.Type == type).ElementAt(place));
        Reveal.DisplayAllRewards(null, displayEquipButton: true);
    }
}

internal sealed class RewardLevel : RewardScene
{
    public override string Shows => "A new level, and all that it may bring";

    protected override void Give()
    {
        var goods = DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!;
        var list = new RewardListLevelUp { NewLevel = 6 };
        foreach ((PurchaseType type, int count) in new[] { (PurchaseType.PerformancePart, 4), (PurchaseType.KivoSticker, 1), (PurchaseType.OfficialHelmet, 1) })
            list.Items.AddRange(goods.Items.Where(item => item.Type == type).Take(count).Select(static item => item.UniqueID));
        Scenes.FindComponent<KivoXpLevelUpRewardsWidget>()!.InitializeReward(
            6, new(2, 1), new ConsumablesDictionary { [Consumable.ResourcePoint] = 250, [Consumable.KivoTicket] = 8 }, [list]);
    }
}

internal sealed class RewardSticker : RewardScene
{
    public override string Shows => "A sticker that the player has won";
    protected override void Give() => GiveItem(PurchaseType.KivoSticker);
}

internal sealed class RewardLivery : RewardScene
{
    public override string Shows => "A livery that the player has won";
    protected override void Give() => GiveItem(PurchaseType.Livery);
}

internal sealed class RewardHelmet : RewardScene
{
    public override string Shows => "A helmet that the player has won";
    protected override void Give() => GiveItem(PurchaseType.OfficialHelmet);
}

internal sealed class RewardCar : RewardScene
{
    public override string Shows => "A car that the player has won";
    protected override void Give() => GiveItem(PurchaseType.Vehicle);
}

internal sealed class RewardPoints : RewardScene
{
    public override string Shows => "More points for parts";

    protected override void Give()
    {
        Reveal.AddSpecialRewardFeedback(SpecialRewardType.RnDPoints, 2);
        Reveal.AddSpecialRewardInfos(SpecialRewardType.RnDPoints, ["17"]);
        Reveal.DisplayAllRewards(null, displayEquipButton: false);
    }
}

/// <summary>Cards turn by themselves here.</summary>
internal class RewardPack : RewardScene
{
    public override string Shows => "A pack of 120 parts, card by card";
    public override float PictureTime => 9f;
    protected virtual int Size => 120;

    protected override void Give()
    {
        PerformancePartDescription[] parts = [.. RnDHelpers.Catalog!.Description!.PerformancePartDescs.Values.OrderBy(static part => part.Rarity)];
        Reveal.DisplayPartsFeedback([.. Enumerable.Range(0, Size).Select(i => parts[i % 3 == 0 ? i * 7 % parts.Length : i % 8])], null, haveNext: false);
        new SceneObject("Player").AddComponent<Impatience>();
    }

    private sealed class Impatience : Component
    {
        private float _wait = 1.4f;

        protected override void OnFrame()
        {
            if ((_wait -= Clock.FrameTime) > 0f) return;
            _wait = 0.12f;
            Reveal.PackRewardFeedback.OnClick();
        }
    }
}

internal sealed class RewardSmallPack : RewardPack
{
    public override string Shows => "Ten parts, all of which have been turned";
    public override float PictureTime => 6f;
    protected override int Size => 10;
}

internal sealed class RewardSealedPack : RewardPack
{
    public override string Shows => "A pack that waits to be opened";
    public override float PictureTime => 1.3f;
}

internal sealed class RewardRows : GameScreen
{
    public override string Shows => "Rows that announce rewards: all kinds, a tier with the pass, and a pack";

    protected override void Show()
    {
        PurchaseDescription goods = DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!.Description!;
        VerticalLayout rows = UiKit.Column(Place, UiStyle.Gap).Fill(60f, 60f, 60f, 60f);
        rows.RewardHeader().SetHeaderInfo("Podium", "For the first three", DateTime.UtcNow.AddHours(5), useEventPass: true, ownEventPass: false, 2f);
        var pack = new UICardPackReward("", 8, 12, 4, 3, 2, 1, 0f, 0f, 0f, 0f);
        var all = new UIReward(1200, 15, pack, Find(PurchaseType.Livery), Find(PurchaseType.KivoSticker), Find(PurchaseType.OfficialHelmet), [goods.Bundles[0].UniqueID], null);
        rows.RewardList(most: 12).InitializeReward(all, isEventPassPresentAndOwned: false, 1f);
        rows.RewardList(most: 3).InitializeReward(all, isEventPassPresentAndOwned: true, 2f);
        rows.RewardList().InitializeReward(new UIReward(250, 0, new UICardPackReward("", 3, 5, 5, 0, 0, 0, 0f, 0f, 0f, 0f), null, null, null, null, null), false, 1f);

        List<string> Find(PurchaseType type) => [goods.Items.First(item => item.Type == type).UniqueID];
    }
}
