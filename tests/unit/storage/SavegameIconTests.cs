/*
 * Tests that SavegameIcon shows its image during a save, keeps it briefly afterwards and then
 * fades it out.
 */
using Zorvik.Savegame;

namespace Zorvik.Tests.Storage;

public sealed class SavegameIconTests : StorageTest
{
    [Fact]
    public void SavegameIconIsVisibleWhileSaving()
    {
        Image image = new SceneObject("Icon").AddComponent<Image>();
        SavegameIcon icon = new SceneObject("Saving").AddComponent<SavegameIcon>();
        icon._icon = image;
        GameLoop.Step(0.1);
        Assert.False(image.Enabled);

        icon.OnSaveBegin();
        icon.OnSaveEnd();
        StepSeconds(0.4f);
        Assert.True(image.Enabled && image.Color.A is > 0.5f and < 1f);

        // Another save begins while the icon waits to disappear, and takes longer.
        icon.OnSaveBegin();
        StepSeconds(3f);
        Assert.Equal(1f, image.Color.A);
        icon.OnSaveEnd();
        // After the end of the save, the icon is still opaque at 0.4 seconds, partly faded at 1.1
        // and hidden at 2.1.
        StepSeconds(0.4f);
        Assert.Equal(1f, image.Color.A);
        StepSeconds(0.7f);
        Assert.InRange(image.Color.A, 0.01f, 0.9f);
        StepSeconds(1f);
        Assert.False(image.Enabled);
    }
}
