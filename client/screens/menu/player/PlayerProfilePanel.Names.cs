using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.MainMenu.UI;

// Validates the player's names and sends them to the services.
public sealed partial class PlayerProfilePanel
{
    public enum ErrorType
    {
        None = 0,
        EmptyField = 1,
        ForbiddenField = 2,
    }

    [Authored]
    internal TextField _nicknameInputField = null!;

    [Authored]
    internal TextField _shortnameInputField = null!;

    [Authored]
    internal Image _nicknameInputFieldBackground = null!;

    [Authored]
    internal Image _shortNameInputFieldBackground = null!;

    [Authored]
    internal SceneObject _fieldEmptyErrorMessage = null!;

    [Authored]
    internal SceneObject _invalidFieldErrorMessage = null!;

    [Authored]
    internal Color _validInputFieldBackgroundColor = Color.White;

    [Authored]
    internal Color _invalidInputFieldBackgroundColor = Color.Red;

    private Listeners<Action> _playerInfoSubmitedEvent;

    /// <summary>Raised when changes are sent to the services.</summary>
    public event Action PlayerInfoSubmitedEvent
    {
        add => _playerInfoSubmitedEvent.Add(value);
        remove => _playerInfoSubmitedEvent.Remove(value);
    }

    private static KivoPlayerProfileSettingsDescription? Rules =>
        DatabaseManager.TryGetInstance?.GetCatalog<KivoGameSettingsCatalog>()?.Description?.KivoPlayerProfileSettings;

    public void ValidateNickNameInput(string text) => Validate(_nicknameInputField, text);

    public void ValidateShortNameInput(string text) => Validate(_shortnameInputField, text);

    // Bound to the close button.
    public void OnClose()
    {
        DisableSelectors(openLastTab: true);
        bool hasProfile = _kivoPlayerProfile is not null || TryInitProfile();
        if (hasProfile && Rules is { } rules && HasChanged(_kivoPlayerProfile!))
            Submit(_kivoPlayerProfile!, rules);
        Hide();
    }

    private bool HasChanged(KivoPlayerProfile player) =>
        _nicknameInputField.Text != player.ShownNickname.ToUpperInvariant()
        || _shortnameInputField.Text != player.ShownShortName.ToUpperInvariant()
        || _playerNumberSelector.Number != player.Number
        || _helmetSelector.HelmetUID != player.Helmet
        || !_flagSelector.CountryCode.Equals(player.ShownFlagCountryCode, StringComparison.OrdinalIgnoreCase);

    /// <summary>Sends the changes. An invalid name is replaced by the player's previous name, or by the default name.</summary>
    private void Submit(KivoPlayerProfile player, KivoPlayerProfileSettingsDescription rules)
    {
        TrimNames(rules);
        string nickname = ChooseName(_nicknameInputField.Text, player.Nickname, rules.DefaultNickname);
        string shortName = ChooseName(_shortnameInputField.Text, player.ShortName, rules.DefaultShortName);
        GSManager.Instance.AddRequest(
            new GSChangePlayerDetailsRequest(
                player,
                nickname,
                shortName,
                _playerNumberSelector.Number,
                _helmetSelector.HelmetUID,
                _flagSelector.CountryCode.ToUpperInvariant(),
                player.GamerTagBannerUID,
                player.GamerTagBadgeUID,
                PlayerDetailsChangedCallback
            )
        );
        _playerInfoSubmitedEvent.Alive?.Invoke();

        string ChooseName(string written, string stored, string standard)
        {
            if (ValidateName(written, rules) == ErrorType.None)
                return written.Trim();
            string former = stored.ToUpperInvariant();
            return ValidateName(former, rules) == ErrorType.None ? former : standard.ToUpperInvariant();
        }
    }

    /// <summary>Updates the error messages. A successful request has already updated the profile.</summary>
    private void PlayerDetailsChangedCallback(bool success)
    {
        if (!success)
            Logger.LogError(nameof(PlayerProfilePanel), "Failed to change player details.");
        if (SceneObject != null)
            CheckForErrors();
    }

    private void Validate(TextField field, string text)
    {
        field.SetWithoutNotify(PlayerNameFilter.Clean(text).ToUpperInvariant());
        CheckForErrors();
    }

    private void CheckForErrors()
    {
        if (Rules is not { } rules)
            return;
        TrimNames(rules);
        ErrorType nickname = ValidateName(_nicknameInputField.Text, rules);
        ErrorType shortName = ValidateName(_shortnameInputField.Text, rules);
        _nicknameInputFieldBackground.Color = ColorOf(nickname);
        _shortNameInputFieldBackground.Color = ColorOf(shortName);
        if (nickname == ErrorType.EmptyField || shortName == ErrorType.EmptyField)
            UpdateError(ErrorType.EmptyField);
        else if (nickname == ErrorType.ForbiddenField || shortName == ErrorType.ForbiddenField)
            UpdateError(ErrorType.ForbiddenField);
        else
            UpdateError(ErrorType.None);

        Color ColorOf(ErrorType error) => error == ErrorType.None ? _validInputFieldBackgroundColor : _invalidInputFieldBackgroundColor;
    }

    private void UpdateError(ErrorType error)
    {
        _fieldEmptyErrorMessage.SetActive(error == ErrorType.EmptyField);
        _invalidFieldErrorMessage.SetActive(error == ErrorType.ForbiddenField);
    }

    private void TrimNames(KivoPlayerProfileSettingsDescription rules)
    {
        Trim(_nicknameInputField, rules.MaxNicknameLength);
        Trim(_shortnameInputField, rules.MaxShortNameLength);

        static void Trim(TextField field, int longest)
        {
            if (field.Text.Length > longest)
                field.SetWithoutNotify(PlayerNameFilter.Truncate(field.Text, longest));
        }
    }

    /// <summary>Rejects names that are empty, consist of blanks or are forbidden.</summary>
    private static ErrorType ValidateName(string name, KivoPlayerProfileSettingsDescription rules) =>
        string.IsNullOrWhiteSpace(name) ? ErrorType.EmptyField
        : rules.IsForbiddenName(name.Trim().ToUpperInvariant()) ? ErrorType.ForbiddenField
        : ErrorType.None;
}
