using Store;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>What the shop's popup says about one kind of offer.</summary>
public abstract class IShopPopupContent : RnDUIComponent
{
    [Authored(Optional = true)] internal Label? _overrideTitle;
    [Authored(Optional = true)] internal LocalizedString? _localizedTitle;

    public abstract void Init(IQuorStoreItem item);

    /// <param name="eventUId">Of the season that the offer is for; -1 for none.</param>
    public virtual void Init(IQuorStoreItem item, int eventUId) => Init(item);
    public virtual void InitForSeasonPass(IQuorStoreItem item) => Init(item);

    public virtual void InitTitle(IQuorStoreItem item)
    {
        if (_overrideTitle != null) _overrideTitle!.Text = _localizedTitle is { Identifier.Length: > 0 } title ? LocalizationTools.GetText(title.Identifier) : item.LocalizedTitle;
    }
}
