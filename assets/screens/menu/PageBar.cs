using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The bar at the bottom of the screen, with a button for each page of the main menu.</summary>
internal sealed class PageBar
{
    public const float Height = 104f;

    private const float MaxButtonWidth = 236f;
    private const float ButtonHeight = 54f;
    private const float Gap = 24f;
    private const float SelectedScale = 1.1f;
    private const float PadSize = 40f;
    private const float FirstPlace = UiStyle.Margin + 20f;

    /// <summary>Offset of the buttons from the bar's centre. The control hints are below the buttons.</summary>
    private const float VerticalOffset = 19f;

    private readonly UiRect _places;
    private readonly Image _next;
    private readonly UIMainMenu _menu;

    /// <summary>Gives the texts of all buttons the size that fits the longest one.</summary>
    private readonly TextSizeLinker _words;

    private readonly float _buttonWidth;

    /// <param name="pages">The number of buttons that share the width of the bar.</param>
    public PageBar(UIMainMenu menu, int pages)
    {
        float width = UiStyle.Width - FirstPlace - UiStyle.Margin - PadSize;
        _buttonWidth = MathF.Min(MaxButtonWidth, (width + Gap) / pages - Gap);
        _menu = menu;
        UiRect bar = UiKit.Box(menu, "Pages");
        bar.Pivot = new Vector2(0.5f, 0f);
        bar.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, Height));
        UiKit.Shape(bar, null, UiStyle.Ink.WithAlpha(0.82f), "Ground").Fill().BlocksPointers = true;
        _places = UiKit.Box(bar, "Places").Fill();
        UiKit
            .PadButton(bar, InputActionType.TabPrevious)
            .At(UiAnchor.MiddleLeft, UiStyle.Margin - PadSize, VerticalOffset, PadSize, PadSize);
        _next = UiKit.PadButton(bar, InputActionType.TabNext);
        _words = bar.ShareTextSize();
        Navigator = menu._navigator = bar.SceneObject.AddComponent<MainMenuNavigator>();
        Navigator._mainMenu = menu;
        Navigator._grid = _places;
        Navigator._buttonNormalSize = Vector2.One;
        Navigator._buttonExpandSize = new Vector2(SelectedScale, SelectedScale);
        Navigator._notificationColors = new NotificationColors(UiStyle.Accent, UiStyle.AccentBright, UiStyle.Gold, UiStyle.Good);
        Navigator._buttonDefaultColor = UiStyle.Raised;
        Navigator._buttonDefaultTextColor = UiStyle.Text;
        Navigator._buttonHighlightColor = UiStyle.Gold;
        Navigator._buttonHighlightTextColor = UiStyle.Ink;
    }

    public MainMenuNavigator Navigator { get; }

    /// <summary>Adds a button for a page. The first page that is added is shown first.</summary>
    public MainMenuNavigatorButton Add(MainMenuPage page, string text, MainMenuPanel panel)
    {
        int place = _places.ChildCount;
        ButtonClassic face = UiKit.Button<MainMenuTab>(_places, "").WithText(text);
        UiRect rect = face.UiRect;
        // Scales around its centre.
        rect.Pivot = new Vector2(0.5f, 0.5f);
        rect.Set(
            new Vector2(0f, 0.5f),
            new Vector2(0f, 0.5f),
            new Vector2(FirstPlace + _buttonWidth * 0.5f + place * (_buttonWidth + Gap), VerticalOffset),
            new Vector2(_buttonWidth, ButtonHeight)
        );
        var button = face.SceneObject.AddComponent<MainMenuNavigatorButton>();
        button._button = face;
        button._page = page;
        button._previewPanel = panel;
        button._buttonText = face.GetLabel();
        button._HighlightedAppearance = UiKit.Panel(face, UiStyle.Accent, UiStyle.Slant, name: "Open").Fill().UiRect;
        button._HighlightedAppearance.SetAsFirstSibling();
        button._openAction.Bind(_menu.EnterPage);
        button._notifyNumberText = face.Badge();
        button._notifyNumberBackground = button._notifyNumberText.Transform.Parent!.GetComponent<Image>();
        button._notifyNumberObject = button._notifyNumberBackground!.SceneObject;
        button._notifyNumberObject.SetActive(false);
        _next.At(UiAnchor.MiddleLeft, FirstPlace + 20f + (place + 1) * (_buttonWidth + Gap) - Gap, VerticalOffset, PadSize, PadSize);
        if (place == 0)
            Navigator._defaultFocusButton = button;
        _words._linkedTexts.Add(UiKit.Fit(face.GetLabel()).Fill(-10f, 0f, -10f));
        return button;
    }
}
