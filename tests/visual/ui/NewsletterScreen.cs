/*
 * Shows the newsletter form, fills it in and validates it, then opens the list of countries. The
 * e-mail has no @ sign either.
 */
using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;

namespace Zorvik.Visual;

internal sealed class Newsletter : GameScreen
{
    public override string Shows => "the newsletter form, filled in by a player who is too young";

    protected override void Show()
    {
        KivoNewsletterSubscribeWidget form = NewsletterForm.Add(Place, null);
        form.Show();
        form._firstNameInputField.Text = "Ada";
        form._lastNameInputField.Text = "Nightingale";
        form._emailInputField.Text = "ada";
        form._birthdateDayInputField.Text = "07";
        form._birthdateMonthInputField.Text = "04";
        // Counted from the current year, so the player is never older than nine.
        form._birthdateYearInputField.Text = $"{DateTime.Now.Year - 9}";
        form.TryValidInputData();
        form._countryDropDown.Show();
    }
}
