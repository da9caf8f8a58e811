/*
 * Tests what a clone copies, what it shares and when its hooks run. The nested types cover the
 * cases: a plain object stored inside a component, a subclass of it, a base class with private
 * data, and a data asset. Their hooks write to the static list _calls, which the constructor
 * clears for each test, and the checks compare the order and content of its entries.
 */
namespace Zorvik.Tests.Persistence;

public sealed class CloneTests : EngineTest
{
    private static readonly List<string> _calls = [];

    [Storable]
    private class Tyre
    {
        [Authored]
        internal string Compound = "";

        [Authored(isOptional: false)]
        internal Component? Wheel;
        /// <summary>
        /// Has no Authored attribute, so a clone starts with 0 even if the source has 5.
        /// </summary>
        internal int Wear;
    }

    private sealed class SlickTyre : Tyre
    {
        [Authored]
        internal float Grip;
    }

    private abstract class Part : Component
    {
        [Authored]
        private int _number;
        internal int BaseNumber
        {
            get => _number;
            set => _number = value;
        }
    }

    private sealed class Chassis : Part, IBeforeStore, IAfterLoad
    {
        /// <summary>
        /// Has the same name as the private field in Part. A clone must keep the two apart: the
        /// test sets 8 here and 9 there, both unlike the default of 7.
        /// </summary>
        [Authored]
        private int _number = 7;

        [Authored]
        internal readonly List<Tyre?> Tyres = [];

        [Authored(isOptional: false)]
        internal Transform[]? Wheels;

        [Authored(isOptional: false)]
        internal SceneObject? Outside;

        [Authored]
        internal AnimationCurve Torque = new();

        [Authored]
        internal LogLevel Level;
        internal Chassis? NotAuthored;

        internal int Number
        {
            get => _number;
            set => _number = value;
        }

        public void BeforeStore() => _calls.Add($"{Name} before");

        /// <summary>
        /// Writes the number so that a test can see whether the data is already in place when this
        /// hook runs.
        /// </summary>
        public void AfterLoad() => _calls.Add($"{Name} after {Number}");

        protected override void OnWake() => _calls.Add($"{Name} wake, {(Transform.Parent is null ? "no parent" : "parented")}");

        protected override void OnEnable() => _calls.Add($"{Name} enable");
    }

    private sealed class Setup : DataAsset
    {
        [Authored]
        internal List<float> Ratios = [];

        [Authored(isOptional: false)]
        internal Setup? Self;

        protected override void OnEnable() => _calls.Add($"{Name} enable {Ratios.Count}");
    }

    public CloneTests() => _calls.Clear();

    [Fact]
    public void CloneCopiesChildrenButSharesObjectsOutsideItsTree()
    {
        var outside = new SceneObject("outside");
        SceneObject car = new("car")
        {
            Tag = "Player",
            Layer = 3,
            IsStatic = true,
        };
        SceneObject wheel = new("wheel");
        wheel.Transform.SetParent(car.Transform);
        wheel.Transform.LocalPosition = new Vector3(1f, 2f, 3f);
        wheel.SetActive(false);
        Chassis chassis = car.AddComponent<Chassis>();
        chassis.Enabled = false;
        chassis.Number = 8;
        chassis.BaseNumber = 9;
        chassis.Level = LogLevel.Warning;
        // The list is declared with Tyre but holds a SlickTyre and a null. The copy must keep the
        // real type with its Grip, and the empty entry.
        chassis.Tyres.AddRange([
            new SlickTyre
            {
                Compound = "soft",
                Grip = 2f,
                Wheel = wheel.Transform,
                Wear = 5,
            },
            null,
        ]);
        chassis.Wheels = [wheel.Transform];
        chassis.Outside = outside;
        chassis.NotAuthored = chassis;
        chassis.Torque.AddKey(1f, 400f);

        // Cloning a component clones its whole scene object with the children and returns the
        // matching component of the copy.
        Chassis copy = EngineObject.Clone(chassis);
        SceneObject copiedCar = copy.SceneObject;
        Transform copiedWheel = copiedCar.Transform.GetChild(0);
        Assert.Equal("car(Clone)", copiedCar.Name);
        Assert.Equal("Player", copiedCar.Tag);
        Assert.Equal(3, copiedCar.Layer);
        Assert.True(copiedCar.IsStatic);
        Assert.Equal("wheel", copiedWheel.SceneObject.Name);
        Assert.False(copiedWheel.SceneObject.ActiveSelf);
        Assert.True(copiedWheel.LocalPosition == new Vector3(1f, 2f, 3f));
        Assert.Equal(8, copy.Number);
        Assert.Equal(9, copy.BaseNumber);
        Assert.Equal(LogLevel.Warning, copy.Level);
        Assert.False(copy.Enabled);

        var tyre = Assert.IsType<SlickTyre>(copy.Tyres[0]);
        Assert.Equal("soft", tyre.Compound);
        Assert.Equal(2f, tyre.Grip);
        Assert.Equal(0, tyre.Wear);
        Assert.NotSame(chassis.Tyres[0], tyre);
        Assert.Null(copy.Tyres[1]);
        // References into the cloned tree lead to the copy's own wheel, while the outside object
        // is shared.
        Assert.Same(copiedWheel, tyre.Wheel);
        Assert.Same(copiedWheel, copy.Wheels![0]);
        Assert.Same(outside, copy.Outside);
        Assert.Null(copy.NotAuthored);
        // Emptying the source's curve afterwards shows that the copy has its own.
        chassis.Torque.Clear();
        Assert.Equal(400f, copy.Torque.Evaluate(1f));
        Assert.Same(copiedCar, Scenes.Active.Roots[^1]);
    }

    [Fact]
    public void CloneCallsItsHooksBeforeItReturns()
    {
        var car = new SceneObject("car");
        car.AddComponent<Chassis>().Number = 3;
        // Removes what the setup logged, so that the list holds only the clone's hooks.
        // BeforeStore runs on the source, the other three on the copy.
        _calls.Clear();
        SceneObject copy = EngineObject.Clone(car);
        Assert.Equal(["car before", "car(Clone) after 3", "car(Clone) wake, no parent", "car(Clone) enable"], _calls);

        _calls.Clear();
        // With a parent given, the clone already has it when it wakes.
        EngineObject.Clone(car, copy.Transform);
        Assert.Equal("car(Clone) wake, parented", _calls[2]);

        car.SetActive(false);
        _calls.Clear();
        // The clone of an inactive object still loads its data, but it isn't woken or enabled
        // before it is activated.
        SceneObject sleeper = EngineObject.Clone(car);
        Assert.Equal(["car before", "car(Clone) after 3"], _calls);
        sleeper.SetActive(true);
        Assert.Equal("car(Clone) enable", _calls[^1]);
    }

    [Fact]
    public void ClonedAssetHasItsOwnDataAndIsEnabledImmediately()
    {
        Setup setup = DataAsset.Create<Setup>();
        setup.Name = "dry";
        setup.Ratios.Add(3.5f);
        setup.Self = setup;
        Setup copy = EngineObject.Clone(setup);
        // The count of 1 shows that the ratios were copied before OnEnable ran.
        Assert.Equal("dry(Clone) enable 1", _calls[^1]);
        Assert.Same(copy, copy.Self);
        copy.Ratios.Clear();
        Assert.Single(setup.Ratios);
        Assert.Throws<ArgumentNullException>(() => EngineObject.Clone<Setup>(null!));
    }
}
