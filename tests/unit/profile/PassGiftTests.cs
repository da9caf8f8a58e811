/*
 * Follows the steps after a season pass is bought: offer a car, save the choice, offer a helmet,
 * save it, return to the menu. Give writes the pass and the owned items to the player, a call to
 * PendingRewardHelper starts a step, and the fake shop notes what it is told to do. Saving a
 * choice finishes later, so the tests advance with StepUntil before checking the outcome. Expect
 * compares the notes and empties the list, so it covers only what happened since the previous
 * check.
 */
using System.Text.Json.Nodes;
using Database;
using Purchase;
using Zorvik.Common;
using Zorvik.GameManagement;
using Zorvik.Kivo.PendingReward;
using Zorvik.Network;
using Zorvik.Tests.Net;

namespace Zorvik.Tests.Profile;

/// <summary>Tests how players choose the car and the helmet of a season pass. A fake shop records its calls.</summary>
public sealed class PassGiftTests : SignedInTest
{
    private const string Pass = "2026";

    private readonly ShopNotes _shop = new();

    public PassGiftTests()
        : base(
            new GameRules
            {
                CarModels = { [5] = 50, [6] = 60 },
                Rewards = new RewardRules { OfficialHelmets = [8, 9] },
            }
        )
    {
        var game = new SceneObject("Game").AddComponent<GameManager>();
        game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = Player;
        PurchaseCatalog catalog = DataAsset.Create<PurchaseCatalog>();
        // Each offer holds a single item, so "offer 5" contains item 5. The item ids match the
        // rules given to the base class, where car 5 stands for model 50.
        catalog.SetDescription(
            new PurchaseDescription
            {
                _storeDescriptionsDico = new[] { "5", "6", "8", "9" }.ToDictionary(
                    static id => "offer " + id,
                    static id => new StoreDescription { _uniqueID = "offer " + id, _items = [id] }
                ),
                _itemDescriptionsDico =
                {
                    ["5"] = Item("5", PurchaseType.Vehicle),
                    ["6"] = Item("6", PurchaseType.Vehicle),
                    ["8"] = Item("8", PurchaseType.OfficialHelmet),
                    ["9"] = Item("9", PurchaseType.OfficialHelmet),
                },
            }
        );
        new SceneObject("Database").AddComponent<DatabaseManager>().Catalogs.Add(catalog);
        // Shop is static, so each test instance must install its own recorder, or the notes would
        // land in another test's list.
        PendingRewardHelper.Shop = _shop;

        static ItemDescription Item(string id, PurchaseType type) => new() { _uniqueID = id, _type = type };
    }

    [Fact]
    public void PassBuyerIsOfferedACarAndThenAHelmet()
    {
        Give(car: -1, helmet: -1);
        PendingRewardHelper.SetPendingRewardBought(Pass);
        _shop.Expect("car");
        PendingRewardHelper.SetCarRewardReceived(Pass, "5", _shop.Take("got the car"));
        // Both the callback's note and the helmet offer must have arrived before the list is
        // compared.
        StepUntil(() => PendingRewardHelper.HasPlayerReceivedCar(Pass) && _shop.Notes.Count > 1);
        _shop.Expect("got the car", "helmet");
        PendingRewardHelper.SetHelmetRewardReceived(Pass, "8", _shop.Take("got the helmet"));
        // The shop returns to the menu without waiting for the response.
        _shop.Expect("leave");
        StepUntil(() => _shop.Notes.Count > 0);
        _shop.Expect("got the helmet");
        Assert.True(PendingRewardHelper.HasPlayerReceivedHelmet(Pass));
    }

    /// <summary>For the car and the helmet, -1 means that none is chosen yet, and -2 that the pass doesn't include one.</summary>
    [Theory]
    [InlineData(-2, -1, "", "helmet")]
    [InlineData(-1, -1, "5 6", "helmet")]
    [InlineData(-1, -1, "5 6 8 9", "leave")]
    [InlineData(-1, -2, "5 6", "leave")]
    [InlineData(50, 8, "", "leave")]
    public void SeasonPassGiftIsSkippedIfThePlayerOwnsAllChoices(int car, int helmet, string owned, string shown)
    {
        // A chosen car is stored as its model, so 50 means item 5, while a helmet is stored by its
        // item id. Empty entries are dropped because int.Parse in Give would throw on them.
        Give(car, helmet, owned.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        PendingRewardHelper.PrepareStepAfterPassBought(Pass);
        _shop.Expect(shown);
        // Looking for 8 is enough, because the only row that owns helmet 8 also owns 9.
        bool hasAllHelmets = owned.Contains('8');
        // Where the car is still -1, the test makes no choice, so the helper itself must mark the
        // gift as received once both cars are owned.
        StepUntil(() =>
            PendingRewardHelper.HasPlayerReceivedCar(Pass) && (!hasAllHelmets || PendingRewardHelper.HasPlayerReceivedHelmet(Pass))
        );
        _shop.Expect();
    }

    [Fact]
    public void ShopClosesIfTheServicesRefuseTheCarChosenWithAPass()
    {
        Give(car: -1, helmet: -1);
        PendingRewardHelper.PrepareStepAfterPassBought(Pass);
        // Item 7 is in neither the rules nor the catalog. After the refusal the callback's note
        // must be absent, the shop closes and the gift stays pending.
        PendingRewardHelper.SetCarRewardReceived(Pass, "7", _shop.Take("got the car"));
        StepUntil(() => _shop.Notes.Count > 1);
        _shop.Expect("car", "leave");
        Assert.False(PendingRewardHelper.HasPlayerReceivedCar(Pass));
        Assert.True(PendingRewardHelper.DoPlayerHavePendingReward(Pass));
        Assert.False(PendingRewardHelper.DoPlayerHavePendingReward("2025"));
    }

    /// <summary>
    /// Replaces the player's passes and inventory. Ids below 8 become cars and the others helmets:
    /// "5" and "8" give one Vehicle entry { "5": 1 } and one OfficialHelmet entry { "8": 1 }.
    /// </summary>
    private void Give(int car, int helmet, params string[] owned) =>
        Change(player =>
        {
            player["seasonPassesData"] = new JsonArray(
                new JsonObject
                {
                    ["UID"] = Pass,
                    ["carShortCode"] = car,
                    ["helmetShortCode"] = helmet,
                }
            );
            player["inventory"] = new JsonObject
            {
                ["Vehicle"] = List(static id => id < 8),
                ["OfficialHelmet"] = List(static id => id >= 8),
            };

            JsonArray List(Func<int, bool> fits) =>
                new([.. owned.Where(id => fits(int.Parse(id))).Select(static id => new JsonObject { [id] = 1 })]);
        });

    private sealed class ShopNotes : IPassGiftShop
    {
        public List<string> Notes { get; } = [];

        public void ChooseCar(string title) => Notes.Add("car");

        public void ChooseHelmet() => Notes.Add("helmet");

        public void ReturnToMenu() => Notes.Add("leave");

        /// <summary>
        /// The note is added when the returned action runs, not when Take is called, so it proves
        /// that the callback was invoked.
        /// </summary>
        public Action Take(string note) => () => Notes.Add(note);

        public void Expect(params string[] notes)
        {
            Assert.Equal(notes, Notes);
            Notes.Clear();
        }
    }
}
