using System.Text;
using Purchase;
using Zorvik.Network;

// Describes the services' responses to purchases.
public sealed partial class DebugNetwork
{
    public void OnPurchaseResponse(bool isSuccess, ConsumablesDictionary? wallets, List<RewardList>? rewards) =>
        Describe("Purchase", isSuccess, wallets, rewards ?? []);

    public void OnTerminatePurchaseResponse(bool isSuccess, ConsumablesDictionary? wallets, List<RewardList>? rewards) =>
        Describe("Terminate Purchase", isSuccess, wallets, rewards ?? []);

    public void OnCancelPurchaseResponse(bool isSuccess, ConsumablesDictionary? wallets) =>
        Describe("Cancel Purchase", isSuccess, wallets, rewards: null);

    private static void Describe(string purchase, bool isSuccess, ConsumablesDictionary? wallets, List<RewardList>? rewards)
    {
        if (!isSuccess)
        {
            Logger.LogError(nameof(DebugNetwork), $"{purchase} Fail");
            return;
        }
        var text = new StringBuilder("Wallets : \n");
        foreach ((Consumable currency, float amount) in wallets ?? [])
            text.Append($"{currency} : {amount}\n");
        if (rewards is not null)
            text.Append("Rewards : \n").AppendJoin("", rewards.Select(static list => $"{list}\n"));
        Logger.Log(nameof(DebugNetwork), $"{purchase} Success : \n{text}");
    }
}
