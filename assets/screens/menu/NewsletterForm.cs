using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The form in which players subscribe to the game's newsletter.</summary>
internal sealed class NewsletterForm : IScreenTexts
{
    private const float Width = 1160f;
    private const float Height = 840f;
    private const float LabelHeight = 28f;
    private const float ListHeight = 420f;

    private readonly KivoNewsletterSubscribeWidget _widget;

    private NewsletterForm(Component screen)
    {
        _widget = UiKit.Box(screen, "Newsletter").Fill().SceneObject.AddComponent<KivoNewsletterSubscribeWidget>();
        var root = UiKit.Root<BaseUIHandler>("Form");
        root.Transform.SetParent(_widget.Transform, keepWorldPlace: false);
        ((UiRect)root.Transform).Fill();
        _widget._popupParent = root.SceneObject;
        _widget._validInputFieldColor = UiStyle.Ink;
        _widget._invalidInputFieldColor = UiStyle.Accent;
        var window = new WindowFrame(root, "NEWSLETTER_TITLE", _widget.OnBackButtonClicked, Width, Height);
        window.Content.Body("NEWSLETTER_ABOUT").Sized(height: 66f);

        HorizontalLayout names = AddRow(window.Content);
        _widget._firstNameInputField = AddField(names, "NEWSLETTER_FIRST_NAME", _widget.OnFirstNameChanged, 1f);
        _widget._lastNameInputField = AddField(names, "NEWSLETTER_LAST_NAME", _widget.OnLastNameChanged, 1f);
        HorizontalLayout mail = AddRow(window.Content);
        _widget._emailInputField = AddField(mail, "NEWSLETTER_EMAIL", _widget.OnEmailChanged, 2f);
        _widget._birthdateDayInputField = AddField(mail, "NEWSLETTER_DAY", _widget.OnBirthdateDayChanged, 0.4f, letters: 2);
        _widget._birthdateMonthInputField = AddField(mail, "NEWSLETTER_MONTH", _widget.OnBirthdateMonthChanged, 0.4f, letters: 2);
        _widget._birthdateYearInputField = AddField(mail, "NEWSLETTER_YEAR", _widget.OnBirthdateYearChanged, 0.55f, letters: 4);
        HorizontalLayout choices = AddRow(window.Content);
        _widget._countryDropDown = AddChoice(choices, "NEWSLETTER_COUNTRY", 0.6f);
        _widget._teamDropDown = AddChoice(choices, "NEWSLETTER_TEAM", 1.4f);

        HorizontalLayout more = UiKit.Row(window.Content, 20f).Sized(height: 72f);
        _widget._receiveAdditionalInfoToggle = UiKit.CheckBox(more).Sized(52f, 52f);
        _widget._receiveAdditionalInfoToggle.ValueChanged.Bind(_widget.OnOptinValueChanged);
        UiKit.Paragraph(more, UiStyle.Small, UiStyle.Text, UiAnchor.MiddleLeft).Sized(400f, 72f, flexible: 1f).WithText("NEWSLETTER_AGREE");
        _widget._errorText = UiKit
            .Text(window.Content, UiStyle.Small, "", UiStyle.AccentBright)
            .Sized(height: 32f)
            .WithText("NEWSLETTER_TOO_YOUNG");
        window.AddAnswer(_widget.OnBackButtonClicked).WithText("NEWSLETTER_LATER");
        _widget._confirmButton = window.AddAnswer(_widget.OnConfirmButtonClicked, isMain: true).WithText("NEWSLETTER_SIGN_UP");
        root._defaultSelectable = _widget._firstNameInputField.SceneObject;
        root.SceneObject.SetActive(false);
    }

    public static GameText[] Texts =>
        [
            new(
                "NEWSLETTER_TITLE",
                "News from the paddock",
                "Des nouvelles du paddock",
                "Neues aus dem Fahrerlager",
                "Noticias del paddock",
                "Notizie dal paddock"
            ),
            new(
                "NEWSLETTER_ABOUT",
                "Be the first to hear about new cars, circuits and grands prix. You get tickets as a thank-you.",
                "Soyez les premiers informés des nouvelles voitures, des circuits et des grands prix. Des tickets vous remercient.",
                "Erfahre als Erster von neuen Autos, Strecken und Grands Prix. Wir danken dir mit Tickets.",
                "Entérate antes que nadie de los nuevos coches, circuitos y grandes premios. Te lo agradecemos con tickets.",
                "Scopri per primo nuove auto, circuiti e gran premi. Ti ringraziamo con dei ticket."
            ),
            new("NEWSLETTER_FIRST_NAME", "First name", "Prénom", "Vorname", "Nombre", "Nome"),
            new("NEWSLETTER_LAST_NAME", "Last name", "Nom", "Nachname", "Apellidos", "Cognome"),
            new("NEWSLETTER_EMAIL", "E-mail address", "Adresse e-mail", "E-Mail-Adresse", "Correo electrónico", "Indirizzo e-mail"),
            new("NEWSLETTER_DAY", "Day of birth", "Né(e) : jour", "Geboren: Tag", "Nacido: día", "Nato: giorno"),
            new("NEWSLETTER_MONTH", "Month", "Mois", "Monat", "Mes", "Mese"),
            new("NEWSLETTER_YEAR", "Year", "Année", "Jahr", "Año", "Anno"),
            new("NEWSLETTER_COUNTRY", "Country", "Pays", "Land", "País", "Paese"),
            new("NEWSLETTER_TEAM", "Favourite team", "Écurie préférée", "Lieblingsteam", "Equipo favorito", "Scuderia preferita"),
            new(
                "NEWSLETTER_AGREE",
                "Yes, send me news by e-mail. I can unsubscribe at any time.",
                "Oui, envoyez-moi les nouvelles par e-mail. Je peux arrêter à tout moment.",
                "Ja, schickt mir Neuigkeiten per E-Mail. Ich kann das jederzeit beenden.",
                "Sí, enviadme noticias por correo. Puedo dejarlo cuando quiera.",
                "Sì, inviatemi notizie per e-mail. Posso smettere quando voglio."
            ),
            new(
                "NEWSLETTER_TOO_YOUNG",
                "You have to be 13 or older to sign up.",
                "Il faut avoir au moins 13 ans pour s'inscrire.",
                "Du musst mindestens 13 Jahre alt sein.",
                "Tienes que tener al menos 13 años.",
                "Devi avere almeno 13 anni."
            ),
            new("NEWSLETTER_LATER", "Not now", "Pas maintenant", "Nicht jetzt", "Ahora no", "Non ora"),
            new("NEWSLETTER_SIGN_UP", "Sign up", "S'inscrire", "Anmelden", "Apuntarme", "Iscriviti"),
        ];

    /// <param name="invitation">Container for a button that opens the form; null adds no button.</param>
    public static KivoNewsletterSubscribeWidget Add(Component screen, Component? invitation)
    {
        KivoNewsletterSubscribeWidget widget = new NewsletterForm(screen)._widget;
        if (invitation is null)
            return widget;
        VerticalLayout card = invitation.Card("NEWSLETTER_TITLE");
        UiKit
            .Button(UiKit.Row(card).Sized(height: UiStyle.ButtonHeight), "")
            .Sized(UiStyle.ButtonWidth, UiStyle.ButtonHeight)
            .OnClick(widget.AskNewsletterSubscription)
            .WithText("NEWSLETTER_SIGN_UP")
            .Navigation = new Navigation { Mode = NavigationMode.Automatic };
        widget._invitation = card.SceneObject;
        return widget;
    }

    private static HorizontalLayout AddRow(Component column) => UiKit.Row(column, 20f).Sized(height: LabelHeight + UiStyle.RowHeight + 6f);

    private static VerticalLayout AddCell(HorizontalLayout row, string name, float share)
    {
        VerticalLayout cell = UiKit.Column(row, 6f).Sized(60f, flexible: share);
        UiKit.Text(cell, UiStyle.Small, "", UiStyle.Muted).Sized(height: LabelHeight).WithText(name);
        return cell;
    }

    private TextField AddField(HorizontalLayout row, string name, Action<string> changed, float share, int letters = 80)
    {
        TextField field = UiKit.Field(AddCell(row, name, share), "").Sized(height: UiStyle.RowHeight);
        field.MaxCharacters = letters;
        field.Changed.Bind(changed);
        field.Ended.Bind(_widget.OnEndEdit);
        return field;
    }

    /// <summary>Adds a list that scrolls, because it may be longer than the screen.</summary>
    private static DropDown AddChoice(HorizontalLayout row, string name, float share)
    {
        DropDown choice = UiKit.Choice(AddCell(row, name, share), 0).Sized(height: UiStyle.RowHeight);
        DropDownItem item = choice.Template!.GetComponentInChildren<DropDownItem>(includeInactive: true)!;
        Image list = UiKit.Panel(choice, UiStyle.Raised, throwsShadow: true, name: "List");
        list.UiRect.Pivot = new Vector2(0.5f, 0f);
        list.UiRect.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(0f, 8f), new Vector2(0f, ListHeight));
        ScrollView view = UiKit.List(list, out VerticalLayout rows, spacing: 0f).Fill(8f, 8f, 8f, 8f);
        item.Transform.SetParent(rows.Transform, keepWorldPlace: false);
        item.Picture = UiKit.Shape(item, null, Color.White, "Flag").At(UiAnchor.MiddleRight, -14f, 0f, 48f, 32f);
        EngineObject.DestroyNow(choice.Template.SceneObject);
        choice.Template = list.UiRect;
        return choice;
    }
}
