/*
 * Holds the two translator buttons of a menu and derives from their interactable state what can be
 * opened and what is selected first. SetupMFITranslator changes that state, so call it before
 * asking for either result.
 */
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>A menu with two buttons. <see cref="SetupMFITranslator"/> enables both if no keyboard or gamepad is connected.</summary>
public sealed class UIMFITranslatorMenu : IMenu
{
    [Authored]
    internal Button _buildMenuMFITranslator = null!;

    [Authored]
    internal Button _warehouseMenuMFITranslator = null!;

    public Button BuildMenuMFITranslator
    {
        get => _buildMenuMFITranslator;
        set => _buildMenuMFITranslator = value;
    }

    public Button WarehouseMenuMFITranslator
    {
        get => _warehouseMenuMFITranslator;
        set => _warehouseMenuMFITranslator = value;
    }

    /// <summary>
    /// The build button takes precedence if both are interactable; the base class decides if
    /// neither is.
    /// </summary>
    public override SceneObject? GetFirstSelectable() =>
        _buildMenuMFITranslator.IsInteractable() ? _buildMenuMFITranslator.SceneObject
        : _warehouseMenuMFITranslator.IsInteractable() ? _warehouseMenuMFITranslator.SceneObject
        : base.GetFirstSelectable();

    public bool CanOpenATranslator() => _buildMenuMFITranslator.IsInteractable() || _warehouseMenuMFITranslator.IsInteractable();

    public void SetupMFITranslator()
    {
        // This only ever enables. With a main device connected, both buttons keep their current
        // state.
        if (!InputManager.HasMainDevice())
        {
            _warehouseMenuMFITranslator.Interactable = true;
            _buildMenuMFITranslator.Interactable = true;
        }
    }
}
