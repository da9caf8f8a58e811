using Store;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.Localization;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>The content of the shop's popup for one kind of offer.</summary>
public abstract class IShopPopupContent : RnDUIComponent
{
    /// <summary>The title of the content. It shows the offer's own title if `_localizedTitle` is empty.</summary>
    [Authored]
    internal Label? _overrideTitle;

    [Authored]
    internal LocalizedString _localizedTitle = new();

    public abstract void Init(IQuorStoreItem item);

    /// <param name="eventUId">-1 for items without an event.</param>
    public virtual void Init(IQuorStoreItem item, int eventUId) => Init(item);

    public virtual void InitForSeasonPass(IQuorStoreItem item) => Init(item);

    public virtual void InitTitle(IQuorStoreItem item)
    {
        if (_overrideTitle != null)
            _overrideTitle.Text = _localizedTitle.Identifier.Length > 0 ? _localizedTitle.Text : item.LocalizedTitle;
    }
}
