using Analytics;
using Database;
using MessageBoard;
using Purchase;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using static GameManager;

namespace Zorvik.Tests.Game;

/// <summary>A player who buys something in the menu, with and without the services.</summary>
public sealed class ShopInGameTests : ShippedGameTest
{
    private const int Price = 2;

    private readonly List<string> _received = [];

    private static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;

    [Fact]
    public void PurchaseIsPaidOnceIfTheConnectionIsLost()
    {
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        bool isNoted = false;
        AnalyticsManager.Instance.TogglePlayerAnalyticsEnabled(denyAnalytics: false, isDone => isNoted = isDone);
        Await(() => isNoted, "leave to take notes");
        GSManager.Instance.AddRequest(new GSRewardNewsletterSubscriptionRequest(null));
        GSManager.Instance.AddRequest(new GSUpdatePlayerProfileRequest(KivoPlayerProfile.Current!, null));
        Await(static () => Wallet.KivoTickets > 0f, "tickets");
        float tickets = Wallet.KivoTickets;

        Buy();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT", DialogButtonResult.Cancel);
        Expect("Cancel", tickets);
        Buy();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Expect("Success", tickets - Price);
        string notes = Path.Combine(Device.PersistentFolder, AnalyticsManager.LogFolder, "notes.jsonl");
        Await(() => File.Exists(notes) && File.ReadAllText(notes).Contains("\"purchase_item\""), "a note of it");

        // The player is asked to wait. They pay only once, and receive the item when the services are back.
        IsNetworkCut = true;
        Buy();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => ConfirmDialogManager.Instance.TopMessage?.DialogUID == "PURCHASE_WAIT_SERVER", "the message");
        Assert.Equal(tickets - 2 * Price, Wallet.KivoTickets);
        IsNetworkCut = false;
        Expect("Success", tickets - 2 * Price);
        Await(static () => !ConfirmDialogManager.Instance.HaveCurrentMessage, "the end of the message");

        // The services have sold the item, but the game ended before it received their response.
        AreResponsesLost = true;
        Buy();
        AnswerDialog("PURCHASE_PREMIUMPAYMENT");
        Await(static () => ConfirmDialogManager.Instance.TopMessage?.DialogUID == "PURCHASE_WAIT_SERVER", "the message");
        Kill();
        AreResponsesLost = false;
        _received.Clear();
        Launch();
        AwaitMode(DunvikGameModes.MainMenu);
        StepFrames(100);
        Assert.Equal(tickets - 3 * Price, Wallet.KivoTickets);
        ClearErrors();
    }

    private void Buy()
    {
        IPurchasable thing = DatabaseManager.Instance.GetCatalog<PurchaseCatalog>()!.Description!.GetCustom<DailyEventRerollDescription>()!;
        PurchaseHelper.SafePurchase(new QuorPurchaseContext(thing), result => _received.Add($"{result}"));
    }

    private void Expect(string result, float tickets)
    {
        Await(() => _received.Count > 0, result);
        Assert.Equal(result, Assert.Single(_received));
        Assert.Equal(tickets, Wallet.KivoTickets);
        _received.Clear();
        StepFrames(5);
    }
}
