namespace Zorvik.Tests.Game;

public sealed class FlowHelperTests : GameTest
{
    [Fact]
    public void ObjectActivatorSwitchesObjectsAtOnceOrAfterADelay()
    {
        SceneObject now = new("now");
        SceneObject later = new("later");
        SceneObject holder = new("holder");
        holder.SetActive(false);
        var activator = holder.AddComponent<ObjectActivator>();
        activator._objectsToActivate = [now];
        activator._objectsToDeactivate = [now, later];
        activator._deactivateDelay = 2f;
        activator._startActivationOnEnable = true;
        now.SetActive(false);
        // The holder is inactive: the delay begins when it is activated.
        activator.DeactivateObjects();
        StepFrames(200);
        Assert.True(later.ActiveSelf);
        holder.SetActive(true);
        Assert.True(now.ActiveSelf);
        StepFrames(110);
        Assert.True(later.ActiveSelf);
        StepFrames(20);
        Assert.False(later.ActiveSelf || now.ActiveSelf);
    }

    [Fact]
    public void MultiSwitcherActivatesOnlyTheObjectAtItsIndex()
    {
        SceneObject[] row = [new("a"), new("b"), new("c")];
        var switcher = new SceneObject("switcher").AddComponent<SceneObjectMultiSwitcher>();
        switcher._objectsToSwitch = [row[0], null, row[2]];
        switcher.Switch(2);
        Assert.Equal([false, true, true], row.Select(static one => one.ActiveSelf));
        switcher.Switch(9);
        Assert.Equal([false, true, false], row.Select(static one => one.ActiveSelf));
        Assert.Equal(2, switcher.CurrentIndex);
    }
}
