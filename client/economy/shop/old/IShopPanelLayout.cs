using Zorvik.Kivo.Player;

namespace Zorvik.Kivo.Shop.UI.old;

/// <summary>A part of the shop that can be closed to the player.</summary>
public sealed class IShopPanelLayout : Component
{
    [Authored] internal Button _button = null!;
    [Authored] internal SceneObject _disablingPanel = null!;

    public Button Button => _button;
    public KivoPlayerProfile? Profile { get; private set; }

    public void Init(KivoPlayerProfile? profile) => Profile = profile;

    public void Enable() => Set(isOpen: true);
    public void Disable() => Set(isOpen: false);

    private void Set(bool isOpen)
    {
        _disablingPanel.SetActive(!isOpen);
        _button.Interactable = isOpen;
    }
}
