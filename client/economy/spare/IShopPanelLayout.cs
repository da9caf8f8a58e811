using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>A panel of the shop that can be disabled for a player.</summary>
public class IShopPanelLayout : Component
{
    [Authored]
    internal Button _button = null!;

    /// <summary>Covers the panel while it is disabled.</summary>
    [Authored]
    internal SceneObject _disablingPanel = null!;

    public Button Button => _button;
    public KivoPlayerProfile? Profile { get; private set; }

    public virtual void Init(KivoPlayerProfile profile) => Profile = profile;

    public void Enable() => SetEnabled(true);

    public void Disable() => SetEnabled(false);

    protected override void OnDestroy()
    {
        Profile = null;
        _button = null!;
        _disablingPanel = null!;
    }

    private void SetEnabled(bool isEnabled)
    {
        _disablingPanel.SetActive(!isEnabled);
        _button.Interactable = isEnabled;
    }
}
