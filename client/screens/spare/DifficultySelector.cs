/*
 * Keeps a group of difficulty toggles in step with the GameDifficulty in the player's settings.
 * Init reads the stored value into the toggles, and a toggle that is turned on goes through Choose
 * to SelectDifficulty, which updates all toggles and stores the choice.
 */
using Zorvik.Kivo.Player;

namespace Zorvik.UI;

/// <summary>Selects the strength of the opponents. Always hidden, because the single race page has the same setting.</summary>
public sealed class DifficultySelector : Component
{
    /// <summary>Indexed by difficulty.</summary>
    [Authored]
    internal ButtonToggle?[] _difficultyButtons = new ButtonToggle?[Enum.GetValues<GameDifficulty>().Length];

    /// <summary>
    /// Null if there is no game, no profile or another type of settings; the toggles then still
    /// change, but nothing is stored.
    /// </summary>
    private static KivoSettingsProfile? Settings => GameManager.TryGetInstance?.PlayerProfile?.SettingsProfile as KivoSettingsProfile;

    public void Init()
    {
        if (Settings is { } settings)
            _difficultyButtons[(int)settings.GameDifficulty]?.SetStartValue(true);
    }

    public void Show()
    {
        SceneObject.EnableChildren(false);
        SceneObject.SetActive(false);
    }

    public void Hide() { }

    // Bound to the buttons.

    public void SelectEasyDifficulty(bool isOn) => Choose(GameDifficulty.Easy, isOn);

    public void SelectMediumDifficulty(bool isOn) => Choose(GameDifficulty.Medium, isOn);

    public void SelectHardDifficulty(bool isOn) => Choose(GameDifficulty.Hard, isOn);

    public void SelectDifficulty(GameDifficulty difficulty)
    {
        for (int i = 0; i < _difficultyButtons.Length; i++)
            if (_difficultyButtons[i] is { } button)
                button.IsOn = i == (int)difficulty;
        if (Settings is { } settings)
            settings.GameDifficulty = difficulty;
    }

    private void Choose(GameDifficulty difficulty, bool isOn)
    {
        // A toggle that is turned off also reports here, with false; only the one turned on may
        // set the difficulty.
        if (isOn)
            SelectDifficulty(difficulty);
    }
}
