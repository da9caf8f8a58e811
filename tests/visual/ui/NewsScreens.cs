/*
 * Shows two popups of the main menu: the news, forced through a manager with a prepared database,
 * and the rating question. Both prepare the language first.
 */
using WhatsNew;
using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Localization;

namespace Zorvik.Visual;

/// <summary>The main menu's news about a new version.</summary>
internal sealed class News : GameScreen
{
    public override string Shows => "the news about a new version";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        WhatsNewManager manager = new SceneObject("News").AddComponent<WhatsNewManager>();
        manager._database = new WhatsNewDatabase { Instance = NewsPages.MakeDatabase() };
        WhatsNewWidget news = NewsPopups.AddNews(Place);
        // The manager needs its database and widget before it is told to display.
        manager.SetWidget(news);
        manager.ForceDisplayNewContent();
    }
}

internal sealed class RatingQuestion : GameScreen
{
    public override string Shows => "the question how the player likes the game";

    protected override void Show()
    {
        LanguageManager.Instance.PrepareLanguage();
        AppRatingMenu question = NewsPopups.AddQuestion(Place);
        // Removes the menu component but keeps its popup, which is then shown directly.
        EngineObject.DestroyNow(question);
        Place.GetComponentInChildren<PopupWidget>()!.Show();
    }
}
