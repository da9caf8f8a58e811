using System.Collections;

namespace Zorvik.Kivo.MainMenu.UI;

/// <summary>Lets the player select a flag.</summary>
public sealed class FlagSelectorPanel : Component
{
    [Authored]
    internal Transform _scrollContent = null!;

    /// <summary>Template for each flag.</summary>
    [Authored]
    internal FlagSelectorButton _flagSelectorButton = null!;

    private readonly List<FlagSelectorButton> _flagButtons = [];
    private Listeners<Action<string>> _flagChanged;

    public event Action<string> FlagChanged
    {
        add => _flagChanged.Add(value);
        remove => _flagChanged.Remove(value);
    }

    public string CountryCode { get; private set; } = "EN";

    /// <inheritdoc cref="PlayerNumberSelectorPanel.SelectedButton"/>
    public SceneObject? SelectedButton =>
        (_flagButtons.Find(button => button.CountryCode == CountryCode) ?? _flagButtons.FirstOrDefault())?.SceneObject;

    public void Init()
    {
        foreach (ResourceFlag flag in DatabaseManager.TryGetInstance?.FlagDatabase?.Flags ?? [])
        {
            FlagSelectorButton button = EngineObject.Clone(_flagSelectorButton, _scrollContent);
            button.SceneObject.SetActive(true);
            button.Init(flag);
            _flagButtons.Add(button);
        }
    }

    public void SetSelectedCountryCode(string countryCode)
    {
        CountryCode = countryCode;
        _flagChanged.Alive?.Invoke(countryCode);
    }

    /// <inheritdoc cref="PlayerNumberSelectorPanel.DisplaySelf"/>
    public void DisplaySelf(bool isDisplayed)
    {
        SceneObject.SetActive(isDisplayed);
        if (!isDisplayed)
            return;
        if (_flagButtons.Count == 0)
            Init();
        if (_flagButtons.Count == 0)
            Logger.LogError(nameof(FlagSelectorPanel), "Can not load flag buttons sprites as list is null or empty");
        foreach (FlagSelectorButton button in _flagButtons)
            button.SetAsSelected(CountryCode);
        // Load these pictures before the pictures of panels that the player has left.
        SpriteLoaderHelper.ResetLowPriorityStack();
        StartRoutine(LoadFlags());
    }

    /// <summary>Loads the flags one after the other. When the panel is reopened, continues with the missing flags.</summary>
    private IEnumerator LoadFlags()
    {
        foreach (FlagSelectorButton button in _flagButtons)
        {
            if (button.IsLoaded)
                continue;
            button.Load();
            yield return null;
        }
    }
}
