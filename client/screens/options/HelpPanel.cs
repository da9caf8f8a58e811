using Database;
using Support;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;

namespace Zorvik.UI;

/// <summary>Links to help and support, and the legal texts.</summary>
public sealed class HelpPanel : OptionPanel
{
    public enum LegalTextCategory
    {
        TermOfServices = 0,
        PrivacyPolicy = 1,
    }

    [Authored]
    internal UiRect? _legalTextsPanel;

    [Authored]
    internal Button _previousButton = null!;

    [Authored]
    internal Button _nextButton = null!;

    [Authored]
    internal Label _legalText = null!;

    [Authored]
    internal Label _pageCount = null!;

    [Authored]
    internal PageIndicator? _pageDots;

    [Authored]
    internal LegalTextsDatabase _database = null!;

    [Authored]
    internal LocalizedRichText? _supportId;

    /// <summary>The buttons that can be selected first, in order of preference.</summary>
    [Authored]
    internal List<Button> _buttons = [];

    /// <summary>Receives the selection if no button can.</summary>
    [Authored]
    internal Selectable? _dummySelectable;

    private List<string> _currentLegalTexts = [];
    private int _currentPageIndex;

    public bool LegalPanelEnabled { get; private set; }

    // Bound to the buttons.

    public void OnForumButtonPressed() => Device.OpenLink(ExternalLinksHelper.GetForumUrl());

    public void OnHelpAndSupportButtonPressed() => SupportManager.TryGetInstance?.ShowFAQ(showInBrowser: false);

    public void OnCreditsButtonPressed() => Device.OpenLink(ExternalLinksHelper.GetCreditsUrl());

    public void OnPersonalDataButtonPressed() => Device.OpenLink(ExternalLinksHelper.GetPrivacyPolicyUrl());

    public void OnCGUButtonPressed() => Device.OpenLink(ExternalLinksHelper.GetTosUrl());

    public void ReadTerms() => DisplayLegalTextPanel(LegalTextCategory.TermOfServices);

    public void ReadPrivacyPolicy() => DisplayLegalTextPanel(LegalTextCategory.PrivacyPolicy);

    public void OnPreviousButtonPressed()
    {
        if (_currentPageIndex > 0)
            Turn(-1);
    }

    public void OnNextButtonPressed()
    {
        if (_currentPageIndex < _currentLegalTexts.Count - 1)
            Turn(1);
    }

    public void OnQuitButtonPressed()
    {
        LegalPanelEnabled = false;
        EnableLegalPanel(false);
    }

    public void DisplayLegalTextPanel(LegalTextCategory category)
    {
        if (LegalPanelEnabled)
            return;
        LegalPanelEnabled = true;
        _currentPageIndex = 0;
        if (category == LegalTextCategory.TermOfServices)
            _currentLegalTexts = _database.TosTextsEnglish;
        else if (category == LegalTextCategory.PrivacyPolicy)
            _currentLegalTexts = _database.PrivacyPolicyTextsEnglish;
        EnableLegalPanel(true);
        DisplayCurrentLegalText();
        // Move the selection of keys and gamepads into the panel.
        _legalTextsPanel?.GetComponentInChildren<Selectable>()?.Select();
    }

    /// <summary>Shows or hides the legal texts. The header is hidden meanwhile.</summary>
    public void EnableLegalPanel(bool enable)
    {
        if (_legalTextsPanel is not { } pages)
            return;
        if (UIHeaderFinder.TryGetInstance?.Header is { } header)
        {
            if (enable)
                header.Hide();
            else
                header.Show();
        }
        if (ParentMenu is UIOptionMenu { Background: { } background })
            background.SceneObject.SetActive(!enable);
        pages.SceneObject.SetActive(enable);
        if (!enable && GetFirstSelectable()?.GetComponent<Selectable>() is { } first)
            first.Select();
    }

    public void DisplayCurrentLegalText()
    {
        string page = _currentPageIndex < _currentLegalTexts.Count ? _currentLegalTexts[_currentPageIndex] : "";
        // If the page is a text id, show the text in the player's language.
        _legalText.Text =
            DatabaseManager.TryGetInstance is { Database.LocalizationCatalog: { } texts } && texts.HasString(page)
                ? texts.GetString(page)
                : page;
        _pageCount.Text = $"{_currentPageIndex + 1} / {_currentLegalTexts.Count}";
        if (_pageDots != null)
            _pageDots.SetPage(_currentPageIndex, _currentLegalTexts.Count);
        _nextButton.SceneObject.SetActive(_currentPageIndex < _currentLegalTexts.Count - 1);
        _previousButton.SceneObject.SetActive(_currentPageIndex > 0);
    }

    public override void InitializePanel()
    {
        base.InitializePanel();
        _supportId?.AddReplacementString("%%supportID%%", GameManager.TryGetInstance?.PlayerProfile?.ServerUID ?? "");
    }

    /// <summary>Closes the panel and the legal texts.</summary>
    public override void TerminatePanel()
    {
        if (LegalPanelEnabled)
            OnQuitButtonPressed();
        base.TerminatePanel();
    }

    public override SceneObject? GetFirstSelectable()
    {
        foreach (Button button in _buttons)
            if (button != null && button.IsActiveAndEnabled && button.IsInteractable())
                return button.SceneObject;
        return InputManager.HasMainDevice() && _dummySelectable != null ? _dummySelectable.SceneObject : null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _currentLegalTexts = [];
    }

    /// <summary>Changes the page. If the pressed button disappears on the first or last page, selects the other button.</summary>
    private void Turn(int pages)
    {
        _currentPageIndex += pages;
        DisplayCurrentLegalText();
        Button pressed = pages > 0 ? _nextButton : _previousButton;
        Button other = pages > 0 ? _previousButton : _nextButton;
        (pressed.SceneObject.ActiveSelf ? pressed : other).Select();
    }
}
