using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.UI;

/// <summary>The tabs of the player's page. All are closed while the player selects a number, a helmet or a flag.</summary>
public sealed class UIProfileTabs : Component
{
    [Authored]
    internal PlayerProfilePanel _profilePanel = null!;

    // Indexed by tab.
    [Authored]
    internal SceneObject[] _panels = [];

    [Authored]
    internal Button[] _buttons = [];

    [Authored]
    internal Image[] _buttonBackgrounds = [];

    [Authored]
    internal LocalizedRichText[] _texts = [];

    [Authored]
    internal Color _currentTabColor = Color.White;

    [Authored]
    internal Color _defaultTabColor = Color.Black;

    [Authored]
    internal Color _currentTabTextColor = Color.Grey;

    [Authored]
    internal Color _defaultTabTextColor = Color.Grey;

    private int lastTabId;

    // Bound to the tabs.
    public void GoToTab(int index)
    {
        if ((uint)index >= (uint)_panels.Length)
        {
            Log.Error("Trying to access a panel that doesn't exist, should not happen.");
            return;
        }
        bool wasSelected = EventSystem.Current?.Selected == _buttons[index].SceneObject;
        Show(index);
        lastTabId = index;
        // The button of the open tab can't be selected, so select the next one.
        if (wasSelected && InputManager.UsesSelection)
            _buttons[(index + 1) % _buttons.Length].Select();
        _profilePanel.DisableSelectors(openLastTab: false);
    }

    public void GoToLastTab() => GoToTab(lastTabId);

    public void CloseAllTabs() => Show(-1);

    private void Show(int index)
    {
        for (int i = 0; i < _panels.Length; i++)
        {
            bool isOpen = i == index;
            _panels[i].SetActive(isOpen);
            _buttons[i].Interactable = !isOpen;
            _buttonBackgrounds[i].Color = isOpen ? _currentTabColor : _defaultTabColor;
            if (_texts[i].Label is { } text)
                text.Color = isOpen ? _currentTabTextColor : _defaultTabTextColor;
        }
    }
}
