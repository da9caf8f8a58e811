using Zorvik.Common.Player;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Purchase;

/// <summary>A purchase of several items for one price.</summary>
/// <param name="bundle">The offer, which determines the price. If null, the purchase fails.</param>
public sealed class QuorPurchaseContextBundle(
    IPurchasable? bundle,
    List<QuorPurchaseContext> childrenContexts,
    bool instantPurchase,
    IJobsOwnerProfile? ownerProfile
) : QuorPurchaseContext(bundle, count: 1, instantPurchase, ownerProfile)
{
    public List<QuorPurchaseContext> ChildrenContexts => childrenContexts;

    public override string GenerateContext() => Purchasable?.GetItemId() ?? "";

    public override JSONClass ToJSONString() => AddItems(base.ToJSONString(), static child => child.ToJSONString());

    public override JSONClass ToCancelJSONString() => AddItems(base.ToCancelJSONString(), static child => child.ToCancelJSONString());

    public override JSONClass ToTerminateJSONString() =>
        AddItems(base.ToTerminateJSONString(), static child => child.ToTerminateJSONString());

    private JSONClass AddItems(JSONClass json, Func<QuorPurchaseContext, JSONNode?> write)
    {
        json[Keys.Bundle.Value] = JSONNode.Text(true);
        json[Keys.Items.Value] = new JSONArray(childrenContexts.Select(write));
        return json;
    }
}
