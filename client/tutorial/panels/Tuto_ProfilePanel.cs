using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.PlayerProfileSettings;
using Zorvik.Kivo.Player;
using Zorvik.Network;

namespace Zorvik.Kivo.Tutorial;

/// <summary>Asks new players for their name. Skipped if the player already has one.</summary>
public sealed class Tuto_ProfilePanel : QueuedTutorialPanel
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
    internal Button _submitButton = null!;

    [Authored]
    internal Label _submitText = null!;

    [Authored]
    internal Color _interactableButtonTextColor = Color.White;

    [Authored]
    internal Color _nonInteractableButtonTextColor = new(0.5f, 0.5f, 0.5f);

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

    private KivoPlayerProfile? _kivoPlayerProfile;
    private KivoPlayerProfileSettingsDescription? _settings;

    /// <summary>Whether the player has changed the short name. Until then it follows the nickname.</summary>
    private bool _shortnameChanged;
    private Listeners<Action> _playerInfoSubmittedEvent;

    public event Action PlayerInfoSubmittedEvent
    {
        add => _playerInfoSubmittedEvent.Add(value);
        remove => _playerInfoSubmittedEvent.Remove(value);
    }

    private KivoPlayerProfileSettingsDescription Names =>
        _settings ??= DatabaseManager.Instance.GetCatalog<KivoGameSettingsCatalog>()!.Description!.KivoPlayerProfileSettings;

    public override void InitTutorial(TutorialSequenceStep step)
    {
        base.InitTutorial(step);
        FindPlayer();
        bool hasName =
            _kivoPlayerProfile is { } player
            && (!IsUnnamed(player.Nickname, Names.DefaultNickname) || !IsUnnamed(player.ShortName, Names.DefaultShortName));
        if (!hasName)
        {
            _nicknameInputField.Changed.AddListener(ValidateNickNameInput);
            _shortnameInputField.Changed.AddListener(ValidateShortNameInput);
        }
        else
            ValidateAction();
    }

    public void ResetWindow()
    {
        // Players who join a new host have no name there yet. Suggest the name that they used last.
        (string nickname, string shortName) =
            _kivoPlayerProfile is { } player && !IsUnnamed(player.Nickname, Names.DefaultNickname)
                ? (player.Nickname, player.ShortName)
                : PersonalSettings.LastUsedName;
        _nicknameInputField.Text = nickname.ToUpperInvariant();
        _shortnameInputField.Text = shortName.ToUpperInvariant();
        _shortnameChanged = false;
        CheckForErrors();
        // Show no errors before the player has typed anything.
        _fieldEmptyErrorMessage.SetActive(false);
        _invalidFieldErrorMessage.SetActive(false);
        _shortNameInputFieldBackground.Color = _validInputFieldBackgroundColor;
        _nicknameInputFieldBackground.Color = _validInputFieldBackgroundColor;
    }

    public void ValidateNickNameInput(string input)
    {
        string name = PlayerNameFilter.Clean(input).ToUpperInvariant();
        Write(_nicknameInputField, name);
        if (!_shortnameChanged)
            Write(_shortnameInputField, PlayerNameFilter.Truncate(name, Names.MaxShortNameLength));
        CheckForErrors();
    }

    public void ValidateShortNameInput(string input)
    {
        _shortnameChanged = true;
        Write(_shortnameInputField, PlayerNameFilter.Clean(input).ToUpperInvariant());
        CheckForErrors();
    }

    public void CheckForErrors()
    {
        TrimStringsLength();
        ErrorType nickname = Check(_nicknameInputField, _nicknameInputFieldBackground);
        ErrorType shortName = Check(_shortnameInputField, _shortNameInputFieldBackground);
        if (nickname == ErrorType.EmptyField || shortName == ErrorType.EmptyField)
            UpdateError(ErrorType.EmptyField);
        else if (nickname == ErrorType.ForbiddenField || shortName == ErrorType.ForbiddenField)
            UpdateError(ErrorType.ForbiddenField);
        else
            UpdateError(ErrorType.None);
    }

    public void TrimStringsLength()
    {
        Write(_nicknameInputField, PlayerNameFilter.Truncate(_nicknameInputField.Text, Names.MaxNicknameLength));
        if (_shortnameInputField.Text.Length <= Names.MaxShortNameLength)
            return;
        Write(_shortnameInputField, PlayerNameFilter.Truncate(_shortnameInputField.Text, Names.MaxShortNameLength));
        _shortnameChanged = false;
    }

    public void UpdateError(ErrorType errorType)
    {
        if (errorType is < ErrorType.None or > ErrorType.ForbiddenField)
            throw new NotImplementedException($"Error type {errorType} is not handled");
        _fieldEmptyErrorMessage.SetActive(errorType == ErrorType.EmptyField);
        _invalidFieldErrorMessage.SetActive(errorType == ErrorType.ForbiddenField);
        AllowSubmit(errorType == ErrorType.None);
    }

    public bool CheckForChanges() =>
        _kivoPlayerProfile is not { } player
        || player.Nickname.ToUpperInvariant() != _nicknameInputField.Text.Trim()
        || player.ShortName.ToUpperInvariant() != _shortnameInputField.Text.Trim();

    // Bound to the controls.

    public void CloseErrorPanel() => CheckForErrors();

    public void OnSubmit()
    {
        CheckForErrors();
        if (!_submitButton.Interactable)
            return;
        AllowSubmit(false);
        if (_kivoPlayerProfile is null)
            FindPlayer();
        if (!CheckForChanges() || _kivoPlayerProfile is not { } player || GSManager.TryGetInstance is not { } backend)
            ValidateAction();
        else
        {
            backend.AddRequest(
                new GSChangePlayerDetailsRequest(
                    player,
                    _nicknameInputField.Text.Trim(),
                    _shortnameInputField.Text.Trim(),
                    player.Number,
                    player.Helmet,
                    player.FlagCountryCode,
                    player.GamerTagBannerUID,
                    player.GamerTagBadgeUID,
                    PlayerDetailsChangedCallback
                )
            );
        }
        _playerInfoSubmittedEvent.Alive?.Invoke();
    }

    /// <summary>Called with the backend's response. If the name was refused, the player can try again on the profile page.</summary>
    public void PlayerDetailsChangedCallback(bool success)
    {
        if (this == null)
            return;
        if (!success)
            Logger.LogWarning(nameof(Tuto_ProfilePanel), "Failed to change player details.");
        ValidateAction();
    }

    protected override void Open()
    {
        ResetWindow();
        base.Open();
    }

    protected override void OnClosed() => Common.MainMenu.MainMenu.Current?.UIMainMenu?.PopMenuPanelToInitialPanel();

    private static bool IsUnnamed(string name, string none) => name.Length == 0 || name == none;

    private static void Write(TextField field, string text)
    {
        if (field.Text != text)
            field.SetWithoutNotify(text);
    }

    private void FindPlayer()
    {
        _kivoPlayerProfile = KivoPlayerProfile.Current;
        if (_kivoPlayerProfile is null)
            Logger.LogError(nameof(Tuto_ProfilePanel), "PlayerProfile cast failed.");
    }

    private ErrorType Check(TextField field, Image background)
    {
        string name = field.Text.Trim();
        ErrorType error =
            name.Length == 0 ? ErrorType.EmptyField
            : Names.IsForbiddenName(name) ? ErrorType.ForbiddenField
            : ErrorType.None;
        background.Color = error == ErrorType.None ? _validInputFieldBackgroundColor : _invalidInputFieldBackgroundColor;
        return error;
    }

    private void AllowSubmit(bool isAllowed)
    {
        _submitButton.Interactable = isAllowed;
        _submitText.Color = isAllowed ? _interactableButtonTextColor : _nonInteractableButtonTextColor;
    }
}
