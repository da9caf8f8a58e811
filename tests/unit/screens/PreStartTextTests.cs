using Zorvik.GameManagement;
using Loc = Zorvik.GameManagement.PreStartLevelUI.Loc;

namespace Zorvik.Tests.Screens;

/// <summary>The text that is shown after the expansion file has been loaded.</summary>
public sealed class PreStartTextTests : EngineTest
{
    [Fact]
    public void PreStartTextAppearsASecondAfterThePrefetch()
    {
        Label text = new SceneObject("Text", typeof(UiRect)).AddComponent<Label>();
        var about = new SceneObject("About").AddComponent<PreStartLevelUI>();
        about._infoText = text;
        about._localizations = [new Loc { _language = "xyz", _text = "?" }, new Loc { _language = "eng", _text = "Here" }];
        StepFrames(90);
        Assert.False(text.SceneObject.ActiveSelf);
        PreStartLevel.RaisePrefetchFinished();
        StepFrames(50);
        Assert.False(text.SceneObject.ActiveSelf);
        StepFrames(15);
        Assert.True(text.SceneObject.ActiveSelf);
        Assert.Equal("Here", text.Text);
    }
}
