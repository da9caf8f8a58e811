using SocialGameplay;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Lists the ways to invite a friend.</summary>
public sealed class UIInvitationMenu : IMenu
{
    [Authored]
    internal InvitationProviderItem? _itemTemplate;

    [Authored]
    internal UiRect? _itemsAnchor;

    [Authored]
    internal SpriteDictionary? _dictionary;

    private readonly List<InvitationProviderItem> _providerItems = [];

    public IReadOnlyList<InvitationProviderItem> ProviderItems => _providerItems;

    /// <summary>Creates a button for each provider. Replaces the existing buttons.</summary>
    public void InitializeMenu(IReadOnlyList<InvitationProviderConfiguration>? providers)
    {
        if (providers is null)
            return;
        DeleteItems();
        foreach (InvitationProviderConfiguration provider in providers)
        {
            InvitationProviderItem item = Clone(_itemTemplate!, _itemsAnchor!);
            item.SceneObject.SetActive(true);
            item.InitializeItem(this, provider);
            _providerItems.Add(item);
        }
        RefreshSelection();
    }

    public Sprite? GetSpriteByKey(string key) => _dictionary?.GetSpriteByKey(key);

    public void OnBackButtonPressed() => InvitationManager.TryGetInstance?.CloseProvidersView();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DeleteItems();
    }

    private void DeleteItems()
    {
        foreach (InvitationProviderItem item in _providerItems)
        {
            if (item == null)
                continue;
            item.Delete();
            item.SceneObject.SetActive(false);
            Destroy(item.SceneObject);
        }
        _providerItems.Clear();
    }
}

/// <summary>A button for one way to invite friends.</summary>
public sealed class InvitationProviderItem : Component
{
    [Authored]
    internal Button _button = null!;

    [Authored]
    internal Label _providerName = null!;

    private InvitationProviderConfiguration? _configuration;

    /// <summary>Shows a way to invite friends. The button keeps its own sprite if the menu has none.</summary>
    public void InitializeItem(UIInvitationMenu menu, InvitationProviderConfiguration configuration)
    {
        _configuration = configuration;
        if (_button.TargetGraphic is Image picture && menu.GetSpriteByKey(configuration.ButtonSpriteNormalKey) is { } normal)
            picture.Sprite = normal;
        if (menu.GetSpriteByKey(configuration.ButtonSpritePressedKey) is { } pressed)
            _button.Sprites = _button.Sprites with { Pressed = pressed };
        _providerName.Text =
            LocalizationTools.Texts?.HasString(configuration.ProviderDisplayName) == true
                ? LocalizationTools.GetText(configuration.ProviderDisplayName)
                : configuration.ProviderDisplayName;
    }

    // Bound to the button.
    public void OnItemClicked()
    {
        if (_configuration is { } configuration)
            InvitationManager.TryGetInstance?.OpenInvitationView(configuration);
        else
            Log.Info($"[{nameof(InvitationProviderItem)}] No configuration found.");
    }

    public void Delete() => _configuration = null;
}
