/*
 * Checks the texture through which a camera's picture reaches an image on a screen. The test shows
 * the image, resizes it, gives it another camera and hides it, and follows who owns the texture at
 * each step. A camera must be enabled and have a destination only while the image shows it.
 */
using Zorvik.Graphics;
using Zorvik.Rendering;
using Zorvik.UI;

namespace Zorvik.Tests.Ui;

/// <summary>An image on a screen that shows what a camera sees.</summary>
public sealed class PostEffectImageTests : GameTest
{
    [Fact]
    public void CameraTextureFitsTheImageAndExistsOnlyWhileShown()
    {
        Screen.SetSize(1920, 1080);
        Canvas canvas = new SceneObject("screen").AddComponent<Canvas>();
        ZorvikCamera first = AddCamera();
        ZorvikCamera second = AddCamera();
        var holder = new SceneObject("picture", typeof(UiRect));
        // The camera and the sampling ratio are set before the first activation, which creates the
        // texture from them.
        holder.SetActive(false);
        holder.Transform.SetParent(canvas.Transform, keepWorldPlace: false);
        ((UiRect)holder.Transform).SizeDelta = new Vector2(960f, 1080f);
        var raw = holder.AddComponent<RawImage>();
        var picture = holder.AddComponent<PostEffectImage>();
        picture._camera = first;
        picture._superSamplingRatio = 1.5f;
        StepFrames(2);
        holder.SetActive(true);
        // The image's size times the ratio: 960 * 1.5 = 1440 and 1080 * 1.5 = 1620.
        Assert.Equal((1440, 1620), (raw.Texture!.Width, raw.Texture.Height));
        Assert.Equal((raw.Texture, true), (first.ColorDestination, first.Camera.Enabled));

        Texture firstTexture = raw.Texture;
        // Neither setting the same camera again nor a width that is 0 for a moment, with no frame
        // in between, may replace the texture.
        picture.SetRenderingCamera(first);
        ((UiRect)holder.Transform).SizeDelta = new Vector2(0f, 1080f);
        ((UiRect)holder.Transform).SizeDelta = new Vector2(960f, 1080f);
        Assert.Same(firstTexture, raw.Texture);
        picture.SetRenderingCamera(second);
        Assert.Equal((null, false), (first.ColorDestination, first.Camera.Enabled));
        Assert.Same(raw.Texture, second.ColorDestination);

        double used = RenderTextureAllocator.MBAllocated;
        holder.SetActive(false);
        Assert.Null(second.ColorDestination);
        Assert.False(second.Camera.Enabled);
        Assert.Null(raw.Texture);
        // Less memory in use shows that the texture was really released and not only detached.
        Assert.True(RenderTextureAllocator.MBAllocated < used);
    }

    private static ZorvikCamera AddCamera() => new SceneObject("eye", typeof(Camera)).AddComponent<ZorvikCamera>();
}
