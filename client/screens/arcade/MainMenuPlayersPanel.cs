using Zorvik.Inputs;
using Zorvik.UI;

namespace Zorvik.Brenik.UI;

/// <summary>Players join by pressing a button on their device. When enough players have joined, a second press continues.</summary>
[FrameOrder(-20)]
public sealed class MainMenuPlayersPanel : MainMenuPanel
{
    /// <summary>Template for each device.</summary>
    [Authored]
    internal PlayersDeviceItem _itemTemplate = null!;

    [Authored]
    internal ButtonClassic _continueButton = null!;

    [Authored]
    internal EngineEvent _onPlayersChosen = new();

    private readonly List<PlayersDeviceItem> _items = [];

    private int JoinedCount => _items.Count(static item => item.HasJoined);

    public override bool IsPassed => true;

    public override void InitializePanel(UIMainMenu parentMenu)
    {
        base.InitializePanel(parentMenu);
        InputDevice opener = InputManager.MainDevice;
        Data?.UpdateDevices(InputManager.PlayersDevices);
        InputManager.ChoosePlayersDevices();
        // From now on the devices are read separately.
        InputManager.SetMinMaxActiveDevices(1, UIMainMenu.NbMaxPlayers, false);
        FollowDevices();
        _items.Find(item => ReferenceEquals(item.Device, opener))?.Join(true);
        Refresh();
    }

    public override void TerminatePanel()
    {
        foreach (PlayersDeviceItem item in _items)
            Destroy(item.SceneObject);
        _items.Clear();
    }

    /// <summary>Returns null, because each player's device is handled separately.</summary>
    public override SceneObject? GetFirstSelectable() => null;

    // Bound to the button.
    public void Continue()
    {
        if (JoinedCount < UIMainMenu.NbMinPlayers)
            return;
        InputManager.ChoosePlayersDevices([.. _items.Where(static item => item.HasJoined).Select(static item => item.Device!)]);
        if (ParentMenu?.UpdateLocalMultiplayerDevices() == true)
            _onPlayersChosen.Invoke();
    }

    protected override void OnFrame()
    {
        bool isChanged = FollowDevices();
        for (int i = 0; i < _items.Count; i++)
        {
            PlayersDeviceItem item = _items[i];
            if (item.TryConsumePress(item.Actions!.submit))
            {
                if (item.HasJoined && JoinedCount >= UIMainMenu.NbMinPlayers)
                {
                    Continue();
                    return;
                }
                if (JoinedCount < UIMainMenu.NbMaxPlayers)
                {
                    item.Join(true);
                    isChanged = true;
                }
            }
            else if (item.HasJoined && item.TryConsumePress(item.Actions.cancel))
            {
                item.Join(false);
                isChanged = true;
            }
        }
        if (isChanged)
            Refresh();
    }

    private bool FollowDevices()
    {
        bool isChanged = false;
        for (int i = _items.Count - 1; i >= 0; i--)
        {
            if (_items[i].Device is { IsAttached: true })
                continue;
            Destroy(_items[i].SceneObject);
            _items.RemoveAt(i);
            isChanged = true;
        }
        for (int i = 0; i < InputManager.AttachedDevices.Count; i++)
        {
            InputDevice device = InputManager.AttachedDevices[i];
            if (device is not EngineInputDevice || Find(device))
                continue;
            PlayersDeviceItem item = Clone(_itemTemplate, _itemTemplate.Transform.Parent);
            item.SceneObject.SetActive(true);
            item.Initialize(device);
            _items.Add(item);
            isChanged = true;
        }
        return isChanged;
    }

    private bool Find(InputDevice device)
    {
        foreach (PlayersDeviceItem item in _items)
            if (ReferenceEquals(item.Device, device))
                return true;
        return false;
    }

    private void Refresh() => _continueButton.Interactable = JoinedCount >= UIMainMenu.NbMinPlayers;
}
