using Zorvik.Kivo.Catalogs.GameSettings;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Lets the player select a race number.</summary>
public sealed class PlayerNumberSelectorPanel : Component
{
    [Authored]
    internal Transform _scrollContent = null!;

    /// <summary>Template for each number.</summary>
    [Authored]
    internal PlayerNumberSelectorButton _playerNumberSelectorButton = null!;

    private readonly List<PlayerNumberSelectorButton> _playerNumberButtons = [];
    private Listeners<Action<int>> _numberChangedEvent;

    public event Action<int> NumberChangedEvent
    {
        add => _numberChangedEvent.Add(value);
        remove => _numberChangedEvent.Remove(value);
    }

    public int Number { get; private set; }

    /// <summary>The selected button, or the first one if none is selected.</summary>
    public SceneObject? SelectedButton =>
        (_playerNumberButtons.Find(button => button.Number == Number) ?? _playerNumberButtons.FirstOrDefault())?.SceneObject;

    public void Init()
    {
        if (DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description is not { } settings)
            return;
        foreach (int number in settings.KivoPlayerProfileSettings.GetAllowedNumbers())
        {
            PlayerNumberSelectorButton button = EngineObject.Clone(_playerNumberSelectorButton, _scrollContent);
            button.SceneObject.SetActive(true);
            button.Init(number);
            _playerNumberButtons.Add(button);
        }
    }

    public void SetPlayerNumber(int number)
    {
        Number = number;
        _numberChangedEvent.Alive?.Invoke(number);
    }

    /// <summary>Shows or hides the panel. The buttons are created the first time.</summary>
    public void DisplaySelf(bool isDisplayed)
    {
        SceneObject.SetActive(isDisplayed);
        if (!isDisplayed)
            return;
        if (_playerNumberButtons.Count == 0)
            Init();
        foreach (PlayerNumberSelectorButton button in _playerNumberButtons)
            button.SetAsSelected(Number);
    }
}
