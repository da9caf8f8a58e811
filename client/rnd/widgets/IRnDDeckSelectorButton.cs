using Purchase;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>A button that selects one of the player's decks. If the deck is locked, the button shows the required level.</summary>
public abstract class IRnDDeckSelectorButton : Component
{
    private const int NoDeck = -1;
    private const int CurrentLevel = -1;
    private const string LevelPlaceholder = "%%playerLevel%%";

    [Authored]
    internal SceneObject _unlockedState = null!;

    [Authored]
    internal SceneObject _lockedState = null!;

    [Authored]
    internal LocalizedRichText _unlockLevel = null!;

    [Authored]
    internal Label _deckIndexLabel = null!;

    [Authored]
    internal Image? _deckCategoryIcon;

    [Authored]
    internal Image? _upperHalf;

    [Authored]
    internal Image? _bottomHalf;

    [Authored]
    internal List<Graphic> _foregroundElements = [];

    [Authored]
    internal List<Graphic> _backgroundElements = [];

    [Authored]
    internal Color _indexFontColorSelected = Color.Black;

    [Authored]
    internal Color _indexFontColorUnselected = Color.White;

    [Authored]
    internal Color _typeIconColorSelected = Color.Black;

    [Authored]
    internal Color _typeIconColorUnselected = Color.White;

    [Authored]
    internal Color _upperHalfColorSelected = Color.White;

    [Authored]
    internal Color _upperHalfColorUnselected = Color.Grey;

    [Authored]
    internal Color _bottomHalfColorSelected = Color.White;

    [Authored]
    internal Color _bottomHalfColorUnselected = Color.Grey;

    private int _deckIndex = NoDeck;
    private Listeners<Action<int>> _buttonClickedEvent;

    /// <summary>Raised with the deck's index, from 0.</summary>
    public event Action<int> ButtonClickedEvent
    {
        add => _buttonClickedEvent.Add(value);
        remove => _buttonClickedEvent.Remove(value);
    }

    public virtual void Init(int deckIndex)
    {
        _deckIndex = deckIndex;
        UpdateLockedState(CurrentLevel);
    }

    public virtual void Select(bool isSelected)
    {
        Color upper = isSelected ? _upperHalfColorSelected : _upperHalfColorUnselected;
        foreach (Graphic element in _foregroundElements.Concat(_backgroundElements))
            element.Color = upper;
        if (_upperHalf != null)
            _upperHalf.Color = upper;
        if (_bottomHalf != null)
            _bottomHalf.Color = isSelected ? _bottomHalfColorSelected : _bottomHalfColorUnselected;
        _deckIndexLabel.Color = isSelected ? _indexFontColorSelected : _indexFontColorUnselected;
        if (_deckCategoryIcon != null)
            _deckCategoryIcon.Color = isSelected ? _typeIconColorSelected : _typeIconColorUnselected;
    }

    public bool IsInitialized() => _deckIndex >= 0;

    /// <param name="newLevel">Negative for the player's level.</param>
    public bool IsLocked(int newLevel) =>
        _deckIndex >= (newLevel < 0 ? KivoExperienceHelpers.GetCurrentDeckCount() : KivoExperienceHelpers.GetDeckCount(newLevel));

    /// <param name="newLevel">Negative for the player's level.</param>
    public void UpdateLockedState(int newLevel)
    {
        bool isLocked = IsLocked(newLevel);
        _lockedState.SetActive(isLocked);
        _unlockedState.SetActive(!isLocked);
        if (isLocked)
            _unlockLevel.AddReplacementString(LevelPlaceholder, $"{KivoExperienceHelpers.GetRequiredLevelForDeckCount(_deckIndex + 1)}");
        else
            _deckIndexLabel.Text = $"{_deckIndex + 1}";
    }

    /// <summary>Bound to the button.</summary>
    public void OnClick()
    {
        if (IsInitialized() && !IsLocked(CurrentLevel))
            _buttonClickedEvent.Alive?.Invoke(_deckIndex);
    }

    public void SetDeckCategoryIcon(Sprite? icon)
    {
        if (_deckCategoryIcon != null)
        {
            _deckCategoryIcon.Sprite = icon;
            _deckCategoryIcon.Enabled = icon is not null;
        }
    }

    protected override void OnEnable()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LevelChangedEvent += OnLevelUp;
        if (IsInitialized())
            UpdateLockedState(CurrentLevel);
    }

    protected override void OnDisable()
    {
        if (KivoPlayerInfoManager.TryGetInstance is { } player)
            player.LevelChangedEvent -= OnLevelUp;
    }

    private void OnLevelUp(
        int level,
        GSMessageHelper.LevelUpGainedValuesHolder gained,
        ConsumablesDictionary consumables,
        List<RewardList> rewards
    )
    {
        if (IsInitialized())
            UpdateLockedState(level);
    }
}
