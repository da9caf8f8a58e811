/*
 * Checks that ZeppelinDecor passes animation events on and keeps a listener added twice just once,
 * so that a single removal silences it.
 */
using Zorvik.TrackCommon;

namespace Zorvik.Tests.Tracks;

public class ZeppelinTests : EngineTest
{
    [Fact]
    public void ZeppelinAnimationEventReachesEachListenerOnce()
    {
        ZeppelinDecor zeppelin = new SceneObject("zeppelin").AddComponent<ZeppelinDecor>();
        // Without any listener the call must pass quietly.
        zeppelin.OnAnimationEvent("nobody");
        List<string> heard = [];
        Action<string> listener = heard.Add;
        zeppelin.AnimationEvent += listener;
        zeppelin.AnimationEvent += listener;
        zeppelin.OnAnimationEvent("arrived");
        zeppelin.AnimationEvent -= listener;
        zeppelin.OnAnimationEvent("gone");
        Assert.Equal(["arrived"], heard);
    }
}
