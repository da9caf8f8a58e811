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
        (form._firstNameInputField.Text, form._lastNameInputField.Text, form._emailInputField.Text) = ("Ada", "Nightingale", "ada");
        (form._birthdateDayInputField.Text, form._birthdateMonthInputField.Text, form._birthdateYearInputField.Text) = ("07", "04", $"{DateTime.Now.Year - 9}");
        form.TryValidInputData();
        form._countryDropDown.Show();
    }
}
