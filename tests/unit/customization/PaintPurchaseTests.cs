using MessageBoard;
using Purchase;
using Store;
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Customization.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.Tests.Game;
using static GameManager;

namespace Zorvik.Tests.Customization;

/// <summary>Tests buying a livery and applying it to the player's car.</summary>
public sealed class PaintPurchaseTests : ShippedGameTest
{
    private const int Flames = DefaultCustomization.Livery + 8;

    private static KivoPlayerProfile Player => KivoPlayerProfile.Current!;
    private static int Tickets => (int)Player.WalletProfile.KivoTickets;

    [Fact]
    public void PurchasedLiveryCanBeSelected()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        SendRequest(new GSRewardNewsletterSubscriptionRequest(null));
        SendRequest(new GSUpdatePlayerProfileRequest(Player, null));
        int before = Tickets;
        Assert.True(before > 0);
        CustoTextureScrollList list = PaintLists.AddTextures(new SceneObject("Canvas").AddComponent<Canvas>());
        CustoTextureScrollListItem item = list.AddItem("flames", "vehicles/paint/icons/flames", Flames, isSelectable: false);
        var offer = new QuorInGameStoreItem(KivoCustomizer.GetLiveryDesc(Flames), [], Color.White);
        float price = offer.GetPrices()[Consumable.KivoTicket];
        item.DisplayAsPurchasable(offer);
        List<string> events = [];
        list.UnselectableItemPressedEvent += _ => events.Add("locked");
        list.ItemSelectedEvent += _ => events.Add("chosen");
        item.ItemPack.OnPurchaseIntentEvent += (pack, result) => events.Add($"{result} {pack.IsPurchaseOngoing}");

        item.OnItemClicked();
        item.ItemPack.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT", DialogButtonResult.Cancel);
        StepFrames(5);
        Assert.Equal(before, Tickets);
        Assert.False(item.IsAvailable);
        Assert.False(item.ItemPack.IsPurchaseOngoing);
        item.ItemPack.OnBuyButtonClicked();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(() => item.IsAvailable, "the livery");
        Assert.True(item.IsSelectable);
        Assert.False(item.ItemPack.IsPurchaseOngoing);
        Assert.Null(list.SelectedItem);
        item.OnItemClicked();
        Assert.Equal(["locked", "Success True", "chosen"], events);

        Player.CustomizationProfile.GetSelectedVehicleCustomization()!.UpdateMasterLiveryId(Flames);
        SendRequest(new GSUpdateCustomizationRequest(Player.CustomizationProfile, null));
        SendRequest(new GSUpdatePlayerProfileRequest(Player, null));
        Assert.Equal(before - price, (float)Tickets);
        Assert.Equal(Flames, Player.Car.CurrentCustomization.MasterLiveryId);
    }

    private static void SendRequest(IGSRequest request)
    {
        GSManager.Instance.AddRequest(request);
        Await(() => request.IsOver, "an answer");
        Assert.True(request.IsSuccess);
    }
}
