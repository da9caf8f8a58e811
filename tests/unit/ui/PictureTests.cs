/*
 * Loads sprites through SpriteLoaderHelper and the UI classes built on it, and checks which
 * callbacks run, in what order, and what the images show. The constructor first builds small
 * bundles and then restarts the game loop with them as its content, so that the loads go through
 * real files. Callbacks add names to _received, and WaitFor steps the game until enough have
 * arrived. The helper is static, so requests and loaded sprites can outlive the objects that asked
 * for them, and several tests depend on how it clears or shares them.
 */
using Database;
using Zorvik.Assets;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.UI;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>Images that are loaded from bundles on request.</summary>
public sealed class PictureTests : EngineTest
{
    /// <summary>
    /// Six bundles hold one sprite each, named like the bundle, so a received name tells which
    /// bundle was loaded. "none" holds an object without a sprite, for the failing case.
    /// </summary>
    private sealed class Pictures : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            foreach (string name in "abcdef".Select(static name => $"{name}"))
                content.Bundle($"pictures/{name}", new Sprite(Texture.White, new Rect(0f, 0f, 1f, 1f), Vector2.Zero) { Name = name });
            content.Bundle("pictures/none", new SceneObject("none"));
        }
    }

    private static readonly string _made = Path.Combine(AppContext.BaseDirectory, "pictures-test");

    private readonly List<string> _received = [];
    private readonly List<Sprite> _sprites = [];

    public PictureTests()
    {
        // The content has to be built before Begin, which starts the game with this folder.
        Assert.Empty(AssetsBuilder.Build(_made, [typeof(CoreSettings), typeof(Pictures)]).Failed);
        Begin();
    }

    /// <summary>
    /// Stops the running game before it starts another one, so a test can also call it in the
    /// middle to simulate a restart. The database object belongs to the old scene and has to be
    /// created again.
    /// </summary>
    private void Begin()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _made });
        StaticConstructorAttribute.Initialize();
        new SceneObject("database").AddComponent<DatabaseManager>();
    }

    private void Take(Sprite sprite)
    {
        _received.Add(sprite.Name);
        _sprites.Add(sprite);
    }

    /// <summary>
    /// Waits for at least this many callbacks and then demands exactly this many, so a surplus
    /// callback that has arrived by then fails the test.
    /// </summary>
    private void WaitFor(int count)
    {
        Await(() => _received.Count >= count, "the pictures");
        Assert.Equal(count, _received.Count);
    }

    [Fact]
    public void SpritesLoadInOrderOfPriority()
    {
        (string Name, PriorityLoad Priority)[] pictures =
        [
            ("d", PriorityLoad.Low),
            ("a", PriorityLoad.High),
            ("B", PriorityLoad.High),
            ("b", PriorityLoad.Low),
            ("a", PriorityLoad.High),
        ];
        // False means that the sprite isn't loaded yet and the callback will follow later. "B" and
        // "b" are the same picture, and Take is registered once per picture, so these five
        // requests lead to three callbacks.
        foreach ((string name, PriorityLoad priority) in pictures)
            Assert.False(SpriteLoaderHelper.LoadAsyncSprite($"pictures/{name}", Take, priority));
        SpriteLoaderHelper.ResetLowPriorityStack();
        SpriteLoaderHelper.LoadAsyncSprite("pictures/e", Take, PriorityLoad.Low);
        // The waiting requests aren't lost: a and b still load, but after f, which is requested
        // next with high priority, and before e.
        SpriteLoaderHelper.ResetHighPriorityStack();
        SpriteLoaderHelper.LoadAsyncSprite("pictures/f", Take, PriorityLoad.High);
        WaitFor(5);
        // The first image was already loading when the others were requested.
        Assert.Equal("d f a b e", string.Join(' ', _received));
        // A loaded sprite is handed over during the call, which then returns true. The path is
        // found whatever its case, and _sprites[1] is f, the second one received.
        Assert.True(SpriteLoaderHelper.LoadAsyncSprite("Pictures/F", Take));
        Assert.Same(_sprites[1], _sprites[^1]);
    }

    [Fact]
    public void RequestsForALoadingSpriteAreAnsweredOnce()
    {
        // The callbacks differ, so both are kept for the one load and run in the order of the
        // requests.
        for (int i = 0; i < 2; i++)
            SpriteLoaderHelper.LoadAsyncSprite("pictures/a", i == 0 ? Take : sprite => _received.Add($"{sprite.Name} too"));
        SpriteLoaderHelper.LoadAsyncSprite("pictures/b", Take);
        WaitFor(3);
        Assert.Equal(["a", "a too", "b"], _received);
    }

    /// <summary>The queue and an immediate request may load the same image in one frame.</summary>
    [Fact]
    public void InstantAndQueuedRequestsCanLoadTheSameSprite()
    {
        // Each round leaves the queue a different number of frames for b before a is requested, so
        // the instant load meets it at different stages.
        for (int frames = 3; frames >= 0; frames--)
        {
            SpriteLoaderHelper.LoadAsyncSprite("pictures/b", Take);
            StepFrames(frames);
            SpriteLoaderHelper.LoadAsyncSprite("pictures/a", Take, PriorityLoad.Instant);
            SpriteLoaderHelper.LoadAsyncSprite("pictures/a", sprite => _received.Add($"{sprite.Name} too"));
            WaitFor(3);
            StepFrames(10);
            // The order of arrival depends on the number of frames, so the names are sorted first.
            Assert.Equal(["a", "a too", "b"], _received.Order());
            Assert.True(Errors.Count == 0, $"after {frames} frames: {string.Join(" | ", Errors)}");
            _received.Clear();
            // Without the release the next round would find both sprites loaded and test nothing.
            foreach (string name in new[] { "a", "b" })
                SpriteLoaderHelper.ReleaseSprite($"pictures/{name}", true);
            // Waits until the bundles are closed.
            StepFrames(60);
        }
    }

    [Fact]
    public void SpritesLoadAgainAfterTheGameWasRestarted()
    {
        SpriteLoaderHelper.LoadAsyncSprite("pictures/a", _ => _received.Add("wrong"));
        SpriteLoaderHelper.LoadAsyncSprite("pictures/b", _ => _received.Add("wrong"));
        // One frame lets the first load begin, so the restart meets one request in progress and
        // one that waits. Neither old callback may run, and neither may block the new requests for
        // the same paths.
        GameLoop.Step();
        Begin();
        foreach (string name in new[] { "a", "b" })
            SpriteLoaderHelper.LoadAsyncSprite($"pictures/{name}", Take);
        WaitFor(2);
        Assert.Equal(["a", "b"], _received);
    }

    [Fact]
    public void ReleasedCallbackDoesntCancelOtherRequests()
    {
        // Kept in a variable, because ReleaseSprite finds the callback to remove by comparing
        // delegates.
        Action<Sprite> other = _ => _received.Add("wrong");
        SpriteLoaderHelper.LoadAsyncSprite("pictures/a", other, PriorityLoad.Instant);
        SpriteLoaderHelper.LoadAsyncSprite("pictures/a", Take);
        // Removes only this callback. If the whole request were dropped, Take would never run and
        // WaitFor would fail.
        SpriteLoaderHelper.ReleaseSprite("pictures/a", callback: other);
        WaitFor(1);
        Assert.Equal("a", _received[0]);

        // A bundle without an image is tried again each time.
        for (int i = 0; i < 2; i++)
        {
            SpriteLoaderHelper.LoadAsyncSprite("pictures/none", Take);
            Await(() => Errors.Count > 0);
            ExpectError("pictures/none Sprite texture is null");
        }
    }

    [Fact]
    public void UnknownSpriteLogsOneErrorAndStaysInvisible()
    {
        Image image = new SceneObject("face").AddComponent<Image>();
        UIHelpers.LoadImage("pictures/nowhere", image, Take, typeof(PictureTests));
        // There is no event to wait for, so a fixed number of frames is run. The short sleeps give
        // work in the background real time to finish, and going on after the first error shows
        // that it isn't repeated.
        for (int i = 0; i < 200; i++)
        {
            GameLoop.Step();
            if (i % 10 == 0)
                Thread.Sleep(1);
        }
        Assert.Single(Errors);
        ExpectError("pictures/nowhere");
        Assert.Equal((0f, 0), (image.Color.A, _received.Count));
    }

    [Fact]
    public void AsyncSpriteLoaderShowsTheLastRequestedSprite()
    {
        var holder = new SceneObject("row");
        // The loader must not become active before its image and its waiting animation are set.
        holder.SetActive(false);
        var loader = holder.AddComponent<AsyncSpriteLoader>();
        loader._image = new SceneObject("picture").AddComponent<Image>();
        loader._animationSprite = new SceneObject("wheel");
        holder.SetActive(true);
        loader.LoadSprite("pictures/b");
        Assert.True(loader._animationSprite.ActiveSelf);
        loader.LoadSprite("pictures/c", PriorityLoad.Instant, Take, false);
        WaitFor(1);
        // WaitFor returns as soon as c has arrived. The further frames give the older request for
        // b time to finish, and it must not replace c.
        StepFrames(30);
        Assert.Equal("c", loader._image.Sprite!.Name);
        Assert.True(loader._image.Enabled);
        Assert.False(loader._animationSprite.ActiveSelf);
    }

    [Fact]
    public void ImageShowsTheLastRequestedSprite()
    {
        Image image = new SceneObject("face").AddComponent<Image>();
        Image gone = new SceneObject("gone").AddComponent<Image>();
        // The second image has a higher priority, so it loads first.
        UIHelpers.LoadImage("pictures/a", image, Take, typeof(PictureTests), PriorityLoad.Low);
        UIHelpers.LoadImage("pictures/b", image, Take, typeof(PictureTests));
        UIHelpers.LoadImage("pictures/b", gone, Take, typeof(PictureTests));
        // The request outlives its image: Take still runs for it, which is why three callbacks are
        // expected below.
        EngineObject.DestroyNow(gone.SceneObject);
        // While a sprite is loading the image is transparent, so no empty rectangle is seen.
        Assert.Equal(0f, image.Color.A);
        WaitFor(3);
        StepFrames(2);
        Assert.Equal(("b", 1f), (image.Sprite!.Name, image.Color.A));
        // An image that is already loaded doesn't flicker.
        UIHelpers.LoadImage("pictures/a", image, null, typeof(PictureTests));
        // No frame has run since the call, so the sprite was set at once and alpha never went back
        // to 0.
        Assert.Equal(("a", 1f), (image.Sprite.Name, image.Color.A));
    }

    [Fact]
    public void RewardItemDoesntShowAnImageHiddenWhileLoading()
    {
        var item = new SceneObject("reward").AddComponent<RewardUIItem>();
        Image picture = item._rewardImage = new SceneObject("picture").AddComponent<Image>();
        item.LoadImage("pictures/a", Tell);
        // Cancels the request for a: its callback isn't called, and the image stays disabled. The
        // request for b then shows that loading goes on, as its name is the first one received.
        item.HideImage();
        SpriteLoaderHelper.LoadAsyncSprite("pictures/b", Take);
        WaitFor(1);
        Assert.False(picture.Enabled);
        // Two requests for one image call back once, and only when it has loaded.
        for (int i = 0; i < 2; i++)
            item.LoadImage("pictures/c", Tell);
        WaitFor(2);
        StepFrames(2);
        Assert.Equal("b reward", string.Join(' ', _received));
        Assert.True(picture.Enabled);
        Assert.Equal("c", picture.Sprite!.Name);

        void Tell(RewardUIItem loaded) => _received.Add(loaded.Name);
    }

    /// <summary>
    /// In the first case one column is cut off and one empty row is added. In the second the
    /// picture grows in width and shrinks in height, so both directions occur in one call.
    /// </summary>
    [Theory]
    [InlineData(5, 3, 4, 4)]
    [InlineData(2, 6, 5, 3)]
    public void ResizedTextureIsCroppedAroundItsCentre(int width, int height, int wantedWidth, int wantedHeight)
    {
        var picture = new Texture(width, height);
        for (int y = 0; y < height; y++)
        {
            // The colour holds the pixel's own coordinates plus 1, so each pixel of the result
            // tells where it came from.
            for (int x = 0; x < width; x++)
                picture.SetPixel(x, y, new Color32((byte)(x + 1), (byte)(y + 1), 0, 255));
        }
        Texture cut = UIHelpers.ResizeTexture2d(picture, wantedWidth, wantedHeight)!;
        // If the sizes differ by an odd number, the extra pixel is at the right or at the top.
        int left = Shift(width, wantedWidth);
        int bottom = Shift(height, wantedHeight);
        Color32[] pixels = cut.GetPixels32();
        for (int y = 0; y < wantedHeight; y++)
        {
            for (int x = 0; x < wantedWidth; x++)
            {
                int fromX = x + left;
                int fromY = y + bottom;
                bool isInside = fromX >= 0 && fromX < width && fromY >= 0 && fromY < height;
                // For 2 to 5 columns left is -1, so columns 1 and 2 show the picture and 0, 3 and
                // 4 are empty. For 6 to 3 rows bottom is 1, so rows 1 to 3 remain.
                Assert.Equal(isInside ? new Color32((byte)(fromX + 1), (byte)(fromY + 1), 0, 255) : default, pixels[y * wantedWidth + x]);
            }
        }

        // Integer division drops the fraction towards zero: 2 to 5 gives -3 / 2 = -1, not -2.
        // Rounding down would put the extra pixel on the other side when the picture grows.
        static int Shift(int present, int target) => (present - target) / 2;
    }
}
