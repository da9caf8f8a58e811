/*
 * Checks in which order components of a Composite receive their life cycle calls, and how
 * components are added, found and removed. Part records the name of each call it gets, and Take
 * returns the record and empties it, so an assertion covers what happened since the previous Take.
 * Whole is the composite under test, either held by a scene object through WholeContainer or used
 * alone through its interface.
 */
using System.Runtime.CompilerServices;
using Zorvik.TrackNetwork;

namespace Zorvik.Tests.Tracks;

public class ComponentTests : EngineTest
{
    private class Part : TrackNetwork.Component
    {
        public readonly List<string> Calls = [];

        public override void Wake() => Note();

        public override void OnCreate() => Note();

        public override void OnEnable() => Note();

        public override void OnLevelLoaded() => Note();

        public override void Start() => Note();

        public override void Update() => Note();

        public override void OnDisable() => Note();

        public override void OnDestroy() => Note();

        public override void OnAttachToContainer(ComponentContainer container) => Note("Attach");

        /// <summary>
        /// Emptying the list matters as much as reading it: a Take whose result is ignored discards
        /// calls that the next assertion shouldn't see.
        /// </summary>
        public string Take()
        {
            string calls = string.Join(' ', Calls);
            Calls.Clear();
            return calls;
        }

        /// <summary>
        /// The compiler fills in the name of the calling method, so an override is recorded under
        /// its own name unless it passes another one, as "Attach" does.
        /// </summary>
        private void Note([CallerMemberName] string call = "") => Calls.Add(call);
    }

    /// <summary>
    /// A separate type, so that tests can tell the type asked for (Part) from the type created.
    /// </summary>
    private sealed class SpecialPart : Part;

    public sealed class Whole : Composite
    {
        public int Enabled { get; private set; }

        protected override void OnEnable() => Enabled++;
    }

    private sealed class WholeContainer : ComponentContainer<Whole>;

    [Fact]
    public void ComponentsFollowTheLifeCycleOfTheirSceneObject()
    {
        var holder = new SceneObject("whole");
        holder.SetActive(false);
        Whole whole = holder.AddComponent<WholeContainer>().Instance!;
        Part early = whole.AddComponent<Part>();
        Assert.Equal("", early.Take());
        holder.SetActive(true);
        // The part was added while the holder was inactive. Activation makes up for the calls that
        // were held back.
        Assert.Equal("Attach Wake OnCreate OnEnable", early.Take());
        StepFrames(1);
        Assert.Equal("Start Update", early.Take());

        Part late = whole.AddComponent<SpecialPart>();
        // The whole has already started, so a part added now gets Start immediately and not in the
        // next frame.
        Assert.Equal("Wake OnCreate OnEnable Start", late.Take());
        holder.SetActive(false);
        holder.SetActive(true);
        Assert.Equal("OnDisable OnEnable", early.Take());
        ((IComponent)whole).OnEnable();
        Assert.Equal("", early.Take());
        // Two activations and the direct call make 3. The direct call reaches Whole itself but
        // isn't passed on to parts that are already enabled.
        Assert.Equal(3, whole.Enabled);

        whole.RemoveComponent(early);
        Assert.Equal("OnDisable OnDestroy", early.Take());
        late.Take();
        EngineObject.DestroyNow(holder);
        Assert.Equal("OnDisable OnDestroy", late.Take());
    }

    [Fact]
    public void LoadedLevelCreatesAndWakesComponentsOnce()
    {
        IComponent whole = new Whole();
        Part part = ((Whole)whole).AddComponent<Part>();
        whole.OnLevelLoaded();
        // After loading, OnCreate comes before Wake, the reverse of the order when a scene object
        // is activated.
        Assert.Equal("OnCreate Wake OnLevelLoaded", part.Take());
        whole.OnEnable();
        whole.Wake();
        Assert.Equal("OnEnable", part.Take());
    }

    [Fact]
    public void TryAddComponentAddsAMissingComponentOnce()
    {
        var whole = new Whole();
        Part part = whole.TryAddComponent<Part, SpecialPart>();
        Assert.IsType<SpecialPart>(part);
        Assert.Same(part, whole.TryAddComponent<Part, SpecialPart>());
        Assert.Same(part, whole.GetComponent(typeof(Part)));
        Assert.Same(part, whole.TryAddComponent<Part, SpecialPart>(part));
        Assert.Equal(1, whole.ComponentCount);

        var other = new SpecialPart();
        // A component that is passed in is returned without being added, so the whole still has a
        // single component at the end.
        Assert.Same(other, whole.TryAddComponent<Part, SpecialPart>(other));
        ExpectError("Not implemented");
        Assert.Null(whole.AddComponent(typeof(object)));
        ((IVersionable)whole).OnAfterDeserialize(1);
        Assert.Same(part, Assert.Single(whole.Components));
    }
}
