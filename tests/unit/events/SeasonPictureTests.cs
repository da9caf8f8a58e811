/*
 * Checks that a season's title and prize pictures are loaded from content and then reused. The
 * constructor builds a small content folder with two sprites and restarts the game with it. The
 * test then passes images to one GPSeasonUIResourcesManager and waits until their sprites arrive.
 */
using Database;
using Zorvik.Assets;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.UI;

namespace Zorvik.Tests.Events;

public sealed class SeasonPictureTests : EngineTest
{
    private sealed class Pictures : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            // These paths have to match those of the season below. The sprites look the same, so
            // the test tells them apart by name.
            foreach (string name in new[] { "title", "prize" })
                content.Bundle($"seasons/{name}", new Sprite(Texture.White, new Rect(0f, 0f, 1f, 1f), Vector2.Zero) { Name = name });
        }
    }

    private static readonly string _made = Path.Combine(AppContext.BaseDirectory, "season-pictures-test");

    private readonly GPEventSeasonDescription _season = new(5)
    {
        _uiSpriteTitlePath = "seasons/title",
        _uiSpriteRewardsPath = "seasons/prize",
    };

    public SeasonPictureTests()
    {
        // The folder has to be complete before the game is started with it, so a failed asset
        // stops the test here.
        Assert.Empty(AssetsBuilder.Build(_made, [typeof(CoreSettings), typeof(Pictures)]).Failed);
        // The content folder is an option of the start, so the game is stopped first and started
        // again with the new one.
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _made });
        StaticConstructorAttribute.Initialize();
        new SceneObject("database").AddComponent<DatabaseManager>();
    }

    [Fact]
    public void SeasonSpritesAreLoadedOnce()
    {
        var manager = new SceneObject("Seasons").AddComponent<GPSeasonUIResourcesManager>();
        Image first = Make();
        Image second = Make();
        Image prize = Make();
        manager.SetSeasonTitleSprite(_season, first);
        manager.SetSeasonRewardSprite(_season, prize);
        Assert.Equal(("title", "prize"), (Await(first).Name, Await(prize).Name));
        // A loaded image is set immediately, without a frame in between.
        manager.SetSeasonTitleSprite(_season, second);
        Assert.Same(first.Sprite, second.Sprite);
        // Neither a season without a background nor null changes an image.
        manager.SetRewardBackgroundSprite(_season, second);
        manager.SetSeasonTitleSprite(null, second);
        Assert.Same(first.Sprite, second.Sprite);
        // After its data is cleared, the manager has to be able to provide the same title again.
        manager.ClearData();
        Image late = Make();
        manager.SetSeasonTitleSprite(_season, late);
        Assert.Equal("title", Await(late).Name);
    }

    private static Sprite Await(Image image)
    {
        Await(() => image.Sprite != null, "a picture");
        return image.Sprite!;
    }

    private static Image Make() => new SceneObject("Image").AddComponent<Image>();
}
