using Zorvik.Localization;
using Zorvik.UI;

namespace Support;

/// <summary>One subject of the help, with its pages.</summary>
[Storable]
public sealed class HelpSubject
{
    [Authored]
    internal HelpDeskSection _section;

    [Authored]
    internal LocalizedString _title = new();

    [Authored]
    internal List<LocalizedString> _pages = [];
}

/// <summary>Shows the help within the game, above the current screen.</summary>
public sealed class HelpPages : BaseUIHandler
{
    [Authored]
    internal SceneObject _window = null!;

    [Authored]
    internal Label _title = null!;

    [Authored]
    internal Label _text = null!;

    [Authored]
    internal PageIndicator _pageDots = null!;

    [Authored]
    internal Button _previousButton = null!;

    [Authored]
    internal Button _nextButton = null!;

    [Authored]
    internal List<HelpSubject> _subjects = [];

    /// <summary>General questions.</summary>
    [Authored]
    internal HelpSubject _general = new();

    private HelpSubject? _subject;
    private int _page;

    public bool IsOpen => _window.ActiveSelf;

    /// <summary>Opens the pages of a subject. Returns false if the help doesn't contain the subject.</summary>
    public bool Open(HelpDeskSection section)
    {
        if (_subjects.Find(each => each._section == section) is not { } subject)
            return false;
        Open(subject);
        return true;
    }

    public void OpenGeneral() => Open(_general);

    // Bound to the buttons.
    public void OnPrevious() => Turn(-1);

    public void OnNext() => Turn(1);

    public void Close()
    {
        if (!IsOpen)
            return;
        _window.SetActive(false);
        // Remove the context, which restores the selection of the screen below.
        MenuContext?.Leave();
    }

    private void Open(HelpSubject subject)
    {
        _subject = subject;
        _page = 0;
        ShowPage();
        if (IsOpen)
            return;
        _window.SetActive(true);
        MenuContext.MenuContextManager.PushContext(new HelpPagesContext(this));
    }

    /// <summary>Turns the page. After paging back, the button for the previous page stays selected.</summary>
    private void Turn(int pages)
    {
        _page = Math.Clamp(_page + pages, 0, _subject!._pages.Count - 1);
        ShowPage();
        SetCurrentSelectable(pages < 0 && _page > 0 ? _previousButton.SceneObject : GetFirstSelectable());
    }

    private void ShowPage()
    {
        _title.Text = _subject!._title.Text;
        _text.Text = _subject._pages[_page].Text;
        _pageDots.SetPage(_page, _subject._pages.Count);
        _previousButton.SceneObject.SetActive(_page > 0);
        _nextButton.SceneObject.SetActive(_page < _subject._pages.Count - 1);
    }
}

/// <summary>The menu context of the help. Going back closes the help.</summary>
public sealed class HelpPagesContext(HelpPages pages) : MenuContext(pages, null, DEFAULT_FLAGS | ContextFlags.Modal)
{
    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);

    protected override void _OnCancel(EventData? data) => pages.Close();
}
