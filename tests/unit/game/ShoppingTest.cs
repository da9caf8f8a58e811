using MessageBoard;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.TargetingMessage.UI;
using Zorvik.Kivo.UI;
using Zorvik.Servers;
using static GameManager;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Game;

/// <summary>Base class of tests in which the player buys things.</summary>
public abstract class ShoppingTest : ShippedGameTest
{
    /// <summary>Key of today's offers in the player's data.</summary>
    protected const string Shelf = "shopProfile";

    protected static WalletProfile Wallet => KivoPlayerProfile.Current!.WalletProfile;
    protected static (int Tickets, int Points) Money => ((int)Wallet.KivoTickets, (int)Wallet.ResourcePoints);
    protected static ShopMenuPanel Shop => ShopMenuPanel.Current!;

    /// <param name="day">Defaults to a Wednesday in autumn, when everything has its usual price.</param>
    protected void OpenShop(int tickets, int points, DateOnly? day = null)
    {
        OpenMenu(tickets, points, day);
        StepFrames(60);
        if (TargetingMessagePopup.Instance is { _popup.IsOpen: true } message)
            message.HandleBackButton();
        Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Shop);
        Await(
            static () => Array.TrueForAll(Shop.Tabs, static tab => tab.IsReady) && Shop.Tabs[1].GetShopTilesByType(TileType.Team).Count > 5,
            "the tiles"
        );
        Assert.Equal((tickets, points), Money);
    }

    protected void OpenMenu(int tickets, int points, DateOnly? day = null)
    {
        Time = new AnotherDay
        {
            Offset = (day ?? new DateOnly(2026, 11, 18)).ToDateTime(new TimeOnly(12, 0), DateTimeKind.Utc) - DateTime.UtcNow,
        };
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
        Change(
            $"'$.wallet.resourcePoints', {points}, '$.wallet.kivoTickets', {tickets}, '$.{Keys.Player.Ranking.Value}.{Keys.Ranking.LeagueTier.Value}', 5, '$.{Shelf}.{Keys.League.LeaguePromoEndDate.Value}', {Time.GetUtcNow().AddDays(1).ToUnixTimeMilliseconds()}"
        );
    }

    /// <summary>Restarts the game with changed data of the player.</summary>
    /// <param name="values">JSON paths and their new values, as SQL.</param>
    protected void Change(string values)
    {
        StopServices();
        using (var database = new BackendDatabase(Path.Combine(DataFolder, "servers", "backend.db")))
            database.Transact(opened => opened.Run($"UPDATE players SET data = json_set(data, {values})"));
        IsNetworkCut = false;
        Launch(termsAreAccepted: true);
        AwaitMode(DunvikGameModes.MainMenu);
    }

    /// <summary>Sets the clock of the game and the services.</summary>
    protected void MoveClock(DateTime to)
    {
        ((AnotherDay)Time).Offset = to - DateTime.UtcNow;
        ZorvikTime.Instance._InitializeReference(to);
    }

    /// <summary>Turns all reward cards, and continues.</summary>
    protected static void EndReveal()
    {
        Await(static () => KivoRewardFeedbackManager.Instance.IsShowing, "something to see");
        for (int i = 0; i < 100 && KivoRewardFeedbackManager.Instance.IsShowing; i++)
        {
            IRewardFeedback[] panels =
            [
                KivoRewardFeedbackManager.Instance.PackRewardFeedback,
                KivoRewardFeedbackManager.Instance._specialRewardFeedback,
                KivoRewardFeedbackManager.Instance._itemRewardFeedback,
            ];
            foreach (IRewardFeedback panel in panels)
                if (panel.IsActive)
                    panel.OnBack();
            StepFrames(20);
        }
        Assert.False(KivoRewardFeedbackManager.Instance.IsShowing);
    }

    protected static int CountParts() => KivoPlayerProfile.Current!.RndProfile.GenerateOwnedPartsList().Sum(static part => part.PartCount);

    private sealed class AnotherDay : TimeProvider
    {
        public TimeSpan Offset { get; set; }

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow + Offset;
    }
}
