using Database;
using Purchase;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;

namespace Zorvik.Tests.Screens;

/// <summary>Texts on the cards of a prize.</summary>
public sealed class PrizeCardTests : GameTest
{
    private readonly GPEventRewardsUI _cards;
    private readonly PurchaseCatalog _goods = DataAsset.Create<PurchaseCatalog>();

    public PrizeCardTests()
    {
        DatabaseManager data = new SceneObject("data").AddComponent<DatabaseManager>();
        _goods.SetDatabaseData(PurchaseRecords.Build());
        data.Catalogs.Add(_goods);
        _cards = TierPieces.AddCards(UiKit.Box(UiKit.Screen()));
    }

    [Fact]
    public void SeasonPassMultipliesCurrenciesAndPartsOfAPrize()
    {
        string pack = _goods
            .Description!.CustomDescriptions.First(static custom =>
                custom is IShopPackDescription { GuaranteedRegularParts: > 0, GuaranteedRareParts: 1, GuaranteedEpicParts: 0 }
                && custom.UniqueID.StartsWith("kivo.prix", StringComparison.Ordinal)
            )
            .UniqueID;
        var parts = (IShopPackDescription)_goods.Description.GetCustom(pack)!;
        _cards.InitializeReward(new GPEventReward { _kivoCredits = 5, _cardPackID = pack }, 1.5f);
        int expected = (int)MathF.Ceiling(parts.GuaranteedRegularParts * 1.5f) + 2;
        Assert.Equal($"KivoTicket x8, Cards x{expected}", Read());
        Assert.True(_cards._topRowRewards!.ActiveSelf);
        Assert.False(_cards._bottomRowRewards!.ActiveSelf);
        Assert.False(_cards._noRewardTextContainer!.ActiveSelf);

        // The car includes its livery, which isn't listed separately.
        _cards.InitializeReward(new GPEventReward { _liveryIDs = ["1"], _carIDs = ["2"] }, 1f);
        Assert.Equal("Car ", Read());
        Assert.Equal((false, true), (_cards._topRowRewards.ActiveSelf, _cards._bottomRowRewards.ActiveSelf));
        _cards.InitializeReward(new GPEventReward(), 1f);
        Assert.Equal(("", true), (Read(), _cards._noRewardTextContainer.ActiveSelf));
    }

    [Fact]
    public void PrizeCardsAddUpTheRewardsOfSeveralLists()
    {
        string helmet = _goods.Items.First(static item => item.Type == PurchaseType.OfficialHelmet).UniqueID;
        RewardList first = Make(100, helmet);
        RewardList second = Make(100);
        _cards.InitializeReward([first, second], new("", 3, 5, 0, 0, 1, 0, 0f, 0f, 0f, 0f));
        Assert.Equal("ResourcePoint x200, Cards x5, Helmet x1", Read());

        static RewardList Make(int points, params string[] items)
        {
            var list = new RewardListAchievement { Items = [.. items] };
            list.Add(new Reward(Consumable.ResourcePoint, points));
            return list;
        }
    }

    private string Read() =>
        string.Join(
            ", ",
            _cards
                ._rewards.Where(static card => card.SceneObject.ActiveSelf)
                .OrderBy(static card => card.ItemType)
                .Select(static card => $"{card.ItemType} {(card._amountText!.SceneObject.ActiveSelf ? card._amountText.Text : "")}")
        );
}
