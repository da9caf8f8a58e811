using System.Globalization;
using System.Text.RegularExpressions;
using static Zorvik.Network.TarskNewsletterRestTool;

namespace Zorvik.Kivo.MainMenu.UI;

// Validates the player's input. Fields turn red only after they have been changed.
public sealed partial class KivoNewsletterSubscribeWidget
{
    private const int FirstYear = 1900;
    private const int MinAge = 13;
    private const string INTERNATIONAL_EMAIL_REGEX = @"^.+@.+\..{2,4}$";
    private const string DATE_YEAR_REGEX = @"^([12]\d{3})$";
    private const string DATE_MONTH_REGEX = "^(0[1-9]|1[0-2])$";
    private const string DATE_DAY_REGEX = @"^(0[1-9]|[12]\d|3[01])$";

    [Authored]
    internal TextField _firstNameInputField = null!;

    [Authored]
    internal TextField _lastNameInputField = null!;

    [Authored]
    internal TextField _emailInputField = null!;

    [Authored]
    internal TextField _birthdateYearInputField = null!;

    [Authored]
    internal TextField _birthdateMonthInputField = null!;

    [Authored]
    internal TextField _birthdateDayInputField = null!;

    [Authored]
    internal Toggle _receiveAdditionalInfoToggle = null!;

    [Authored]
    internal Button _confirmButton = null!;

    /// <summary>Shown to players who are too young.</summary>
    [Authored]
    internal Label _errorText = null!;

    [Authored]
    internal Color _validInputFieldColor = Color.Black;

    [Authored]
    internal Color _invalidInputFieldColor = Color.Red;

    private bool _hasFirstNameChanged;
    private bool _hasLastNameChanged;
    private bool _hasEmailChanged;
    private bool _hasBirthdateYearChanged;
    private bool _hasBirthdateMonthChanged;
    private bool _hasBirthdateDayChanged;

    /// <summary>Marks changed fields that are invalid. Returns whether the form can be sent.</summary>
    public bool TryValidInputData()
    {
        bool isYearValid = IsBirthDateYearValid(_birthdateYearInputField.Text);
        bool isMonthValid = IsBirthDateMonthValid(_birthdateMonthInputField.Text);
        // If the date doesn't exist, such as 30 February, the day is invalid.
        bool isImpossibleDate = isYearValid && isMonthValid && FindBirthDate() is null;
        bool isDayValid = IsBirthDateDayValid(_birthdateDayInputField.Text) && !isImpossibleDate;
        bool isFirstNameValid = IsFirstNameValid(_firstNameInputField.Text);
        bool isLastNameValid = IsLastNameValid(_lastNameInputField.Text);
        bool isEmailValid = IsEmailValid(_emailInputField.Text);
        SetFieldColor(_firstNameInputField, _hasFirstNameChanged, isFirstNameValid);
        SetFieldColor(_lastNameInputField, _hasLastNameChanged, isLastNameValid);
        SetFieldColor(_emailInputField, _hasEmailChanged, isEmailValid);
        SetFieldColor(_birthdateYearInputField, _hasBirthdateYearChanged, isYearValid);
        SetFieldColor(_birthdateMonthInputField, _hasBirthdateMonthChanged, isMonthValid);
        SetFieldColor(_birthdateDayInputField, _hasBirthdateDayChanged, isDayValid);
        bool isDateValid = isYearValid && isMonthValid && isDayValid;
        bool isOldEnough = isDateValid && IsAgeLegal();
        _errorText.Enabled = isDateValid && !isOldEnough;
        bool areNamesValid = isFirstNameValid && isLastNameValid && isEmailValid;
        bool isComplete = areNamesValid && isOldEnough && _receiveAdditionalInfoToggle.IsOn;
        _confirmButton.Interactable = isComplete;
        return isComplete;
    }

    public static bool IsFirstNameValid(string text) => text.Length > 0;

    public static bool IsLastNameValid(string text) => text.Length > 0;

    public static bool IsEmailValid(string text) => EmailPattern().IsMatch(text);

    public static bool IsBirthDateYearValid(string text) =>
        Year().IsMatch(text)
        && int.TryParse(text, CultureInfo.InvariantCulture, out int year)
        && year >= FirstYear
        && year <= DateTime.Now.Year;

    public static bool IsBirthDateMonthValid(string text) => Month().IsMatch(text);

    public static bool IsBirthDateDayValid(string text) => DayPattern().IsMatch(text);

    /// <summary>Returns whether the player is old enough. Returns false for a date that doesn't exist.</summary>
    public bool IsAgeLegal() => FindBirthDate() is { } date && GetAge(date) >= MinAge;

    /// <summary>Returns the current age in full years.</summary>
    public static int GetAge(DateTime birthDate)
    {
        DateTime today = DateTime.Now;
        bool isBeforeBirthday = (today.Month, today.Day).CompareTo((birthDate.Month, birthDate.Day)) < 0;
        return today.Year - birthDate.Year - (isBeforeBirthday ? 1 : 0);
    }

    // Bound to the fields. Incomplete input is only marked as invalid when the player leaves the field.

    public void OnFirstNameChanged(string text) => Change(ref _hasFirstNameChanged, IsFirstNameValid(text));

    public void OnLastNameChanged(string text) => Change(ref _hasLastNameChanged, IsLastNameValid(text));

    public void OnEmailChanged(string text) => Change(ref _hasEmailChanged, IsEmailValid(text));

    public void OnBirthdateYearChanged(string text) => Change(ref _hasBirthdateYearChanged, IsBirthDateYearValid(text));

    public void OnBirthdateMonthChanged(string text) => Change(ref _hasBirthdateMonthChanged, IsBirthDateMonthValid(text));

    public void OnBirthdateDayChanged(string text) => Change(ref _hasBirthdateDayChanged, IsBirthDateDayValid(text));

    public void OnEndEdit(string text) => TryValidInputData();

    public void OnOptinValueChanged(bool isOn) => TryValidInputData();

    private string BirthDate => $"{_birthdateYearInputField.Text}-{_birthdateMonthInputField.Text}-{_birthdateDayInputField.Text}";

    private DateTime? FindBirthDate() =>
        DateTime.TryParseExact(BirthDate, "yyyy-MM-dd", CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime date) ? date : null;

    [GeneratedRegex(DATE_YEAR_REGEX)]
    private static partial Regex Year();

    [GeneratedRegex(DATE_MONTH_REGEX)]
    private static partial Regex Month();

    [GeneratedRegex(DATE_DAY_REGEX)]
    private static partial Regex DayPattern();

    [GeneratedRegex(INTERNATIONAL_EMAIL_REGEX)]
    private static partial Regex EmailPattern();

    private void ShowForm()
    {
        InitCountryDropDown();
        InitTeamDropDown();
        ReadOnlySpan<TextField> fields =
        [
            _firstNameInputField,
            _lastNameInputField,
            _emailInputField,
            _birthdateYearInputField,
            _birthdateMonthInputField,
            _birthdateDayInputField,
        ];
        foreach (TextField field in fields)
            SetFieldColor(field, hasChanged: true, isValid: true);
        _confirmButton.Interactable = false;
        _errorText.Enabled = false;
    }

    private Dictionary<SubscriptionField, string> ReadForm() =>
        new()
        {
            [SubscriptionField.FirstName] = _firstNameInputField.Text,
            [SubscriptionField.LastName] = _lastNameInputField.Text,
            [SubscriptionField.DateOfBirth] = BirthDate,
            [SubscriptionField.EmailAddress] = _emailInputField.Text,
            [SubscriptionField.Country] = GetSelectedText(_countryDropDown),
            [SubscriptionField.FavouriteConstructor] = GetSelectedText(_teamDropDown),
            [SubscriptionField.OptInStatement] = _receiveAdditionalInfoToggle.IsOn.ToString(),
        };

    private void Change(ref bool hasChanged, bool isValid)
    {
        hasChanged = true;
        if (isValid)
            TryValidInputData();
    }

    private void SetFieldColor(TextField field, bool hasChanged, bool isValid)
    {
        if (hasChanged)
            field.TargetGraphic!.Color = isValid ? _validInputFieldColor : _invalidInputFieldColor;
    }
}
