/*
 * Describes the purchase of several child contexts under one price: the base class receives the
 * bundle itself with a count of 1, so prices and rewards come from the bundle's id, and the
 * children are only carried along.
 */
using Zorvik.Common.Player;

namespace Purchase;

/// <summary>Several things for one price.</summary>
public sealed class QuorPurchaseContextBundle : QuorPurchaseContext
{
    private readonly List<QuorPurchaseContext> _childrenContexts;

    /// <param name="bundle">None for things that nobody sells together.</param>
    public QuorPurchaseContextBundle(
        IPurchasable? bundle, List<QuorPurchaseContext> childrenContexts, bool instantPurchase, IJobsOwnerProfile? ownerProfile)
        : base(bundle, instantPurchase: instantPurchase)
    {
        _childrenContexts = childrenContexts;
        AddCustomData(ownerProfile);
    }

    public List<QuorPurchaseContext> ChildrenContexts => _childrenContexts;

    public override string GenerateContext() => Purchasable?.GetItemId() ?? "";
}
