/*
 * Stores objects with BundleWriter, opens the bytes with ContentBundle and checks that values,
 * references and lifecycle calls come out right. The private types supply the stored fields and
 * write their callbacks into the shared list _calls, whose order the tests compare. The
 * constructor makes an unloaded scene the active one, so that objects built for packing don't wake
 * and add entries of their own. Pack, MakeSheet and MakeCar build the input; the later tests cover
 * closing, references between bundles, background loading and damaged files.
 */
namespace Zorvik.Tests.Bundles;

public sealed class BundleTests : EngineTest
{
    /// <summary>
    /// Static, because the nested types have no access to the test instance. It outlives each test,
    /// so the constructor clears it.
    /// </summary>
    private static readonly List<string> _calls = [];

    /// <summary>
    /// Holds one field for each kind of value to be stored: curve, lists, arrays, enum, colour,
    /// long, references and plain objects. The two interfaces add a hook before storing and one
    /// after loading.
    /// </summary>
    private sealed class Sheet : DataAsset, IBeforeStore, IAfterLoad
    {
        [Authored]
        internal AnimationCurve? Curve;

        [Authored]
        internal List<Vector3> Points = [];

        [Authored]
        internal byte[] Bytes = [];

        [Authored]
        internal float[] Numbers = [];

        [Authored]
        internal LogLevel[] Levels = [];

        [Authored]
        internal Color32 Paint;

        [Authored]
        internal long Big;

        [Authored(isOptional: false)]
        internal Sheet? Next;

        [Authored(isOptional: false)]
        internal TextAsset? Words;

        [Authored]
        internal List<Rule> Rules = [];
        /// <summary>
        /// Not marked as authored, so it isn't stored; AfterLoad works it out again from Points.
        /// </summary>
        internal int Sum;

        /// <summary>
        /// No test sets Big, so finding this value after loading proves that the hook ran before
        /// the fields were written. A double can't hold long.MaxValue exactly, so a detour through
        /// one would show as well.
        /// </summary>
        public void BeforeStore() => Big = long.MaxValue;

        public void AfterLoad() => Sum = Points.Count;

        /// <summary>
        /// Logs Sum to show the order of the hooks: a sheet with one point gives "enable 1" only if
        /// AfterLoad ran before.
        /// </summary>
        protected override void OnEnable() => _calls.Add($"{Name} enable {Sum}");
    }

    /// <summary>
    /// The list in Sheet is declared with this abstract type, so a stored rule has to carry its
    /// real type to be created again.
    /// </summary>
    [Storable]
    private abstract class Rule
    {
        [Authored]
        internal string Title = "none";
    }

    private sealed class SpeedRule : Rule
    {
        [Authored]
        internal double Limit;

        [Authored]
        internal Link Link;
    }

    /// <summary>
    /// Puts a scene object reference inside a struct, inside a plain object, inside a list, so
    /// references must be followed at that depth too.
    /// </summary>
    [Storable]
    private struct Link
    {
        [Authored(isOptional: false)]
        internal SceneObject? Target;

        [Authored]
        internal bool IsOn;
    }

    private sealed class Marker : Component
    {
        [Authored(isOptional: false)]
        internal Marker? Other;

        [Authored(isOptional: false)]
        internal Sheet? Sheet;

        [Authored(isOptional: false)]
        internal Transform? Place;

        /// <summary>
        /// Optional, unlike Place: when both are null, the writer lists only Place among its empty
        /// references.
        /// </summary>
        [Authored]
        internal Sheet? Spare;

        protected override void OnWake() => _calls.Add($"{Name} wake");
    }

    /// <summary>
    /// An asset that writes and reads its own bytes. Its constructor calls Made, which lets a test
    /// act in the middle of a load without a second thread.
    /// </summary>
    private sealed class Film : EngineObject, IPayload
    {
        internal static Action? Made;

        public Film() => Made?.Invoke();

        string IPayload.PayloadKind => "film";

        void IPayload.WritePayload(Stream target) => target.WriteByte(1);

        void IPayload.ReadPayload(byte[] content) => _calls.Add("read");

        void IPayload.CopyPayload(EngineObject original) { }

        void IPayload.BecomeStandIn() => _calls.Add("stand-in");
    }

    /// <summary>
    /// C# runs field initializers before the base constructor, so this scene is created before that
    /// of EngineTest runs.
    /// </summary>
    private readonly Scene _workshop = Scenes.Create("workshop");

    public BundleTests()
    {
        _calls.Clear();
        // Objects built for content are never activated.
        _workshop.IsLoaded = false;
        // New scene objects go to the active scene, which is why the helpers below name no scene.
        Scenes.Active = _workshop;
    }

    private static byte[] Pack(string name, params (string Name, EngineObject Asset)[] assets)
    {
        var writer = new BundleWriter(name);
        foreach ((string assetName, EngineObject asset) in assets)
            writer.Add(assetName, asset);
        return writer.Write();
    }

    private static Sheet MakeSheet(string name)
    {
        Sheet sheet = DataAsset.Create<Sheet>();
        sheet.Name = name;
        return sheet;
    }

    /// <summary>
    /// Builds a car whose wheel is inactive and has a disabled marker, so both flags have to
    /// survive storing. The wheel's marker points up to the car's marker and transform, while the
    /// car's own marker keeps all its references empty.
    /// </summary>
    private static (SceneObject Car, Marker Marker) MakeCar()
    {
        SceneObject car = new("car") { Tag = "Player", Layer = 4 };
        SceneObject wheel = new("wheel");
        wheel.Transform.SetParent(car.Transform);
        // Set after the parent, so that the position is relative to the car.
        wheel.Transform.LocalPosition = Vector3.Up;
        wheel.SetActive(false);
        Marker marker = wheel.AddComponent<Marker>();
        marker.Enabled = false;
        marker.Other = car.AddComponent<Marker>();
        marker.Place = car.Transform;
        marker.Spare = null;
        return (car, marker);
    }

    [Fact]
    public void AssetKeepsAllItsFieldsWhenStoredInABundle()
    {
        Sheet sheet = MakeSheet("dry");
        Sheet second = MakeSheet("wet");
        (SceneObject car, _) = MakeCar();
        // The infinite tangent makes a step: the curve stays at 1 until the key at 2 s, then is 3.
        sheet.Curve = new AnimationCurve(new Keyframe(0f, 1f, 0f, float.PositiveInfinity), new Keyframe(2f, 3f));
        sheet.Curve.PostWrapMode = WrapMode.Loop;
        sheet.Points = [new Vector3(0.1f, -0f, 1e-30f)];
        sheet.Bytes = [1, 0, 255];
        // JSON has no number for NaN, so this value needs care in a text format.
        sheet.Numbers = [float.NaN, float.MinValue];
        sheet.Levels = [LogLevel.Warning];
        sheet.Paint = new Color32(1, 2, 3, 200);
        // The two sheets refer to each other, so writer and loader must both cope with a cycle.
        // Only "dry" is added by name; the other sheet, the text and the car get into the bundle
        // because it refers to them.
        sheet.Next = second;
        second.Next = sheet;
        sheet.Words = new TextAsset("words", "héllo"u8.ToArray());
        sheet.Rules =
        [
            new SpeedRule
            {
                Title = "pit lane",
                Limit = 80.5,
                Link = new Link { Target = car, IsOn = true },
            },
        ];

        // Drops what building the objects has logged, so that only calls made by loading are
        // compared.
        _calls.Clear();
        ContentBundle bundle = ContentBundle.Open(Pack("sheets", ("settings/dry", sheet)))!;
        // The asset was added as settings/dry: its last part is enough, and case doesn't matter.
        Sheet loaded = bundle.Load<Sheet>("DRY")!;
        // The sheet referred to is enabled first. The list is compared whole, so it also shows
        // that the markers of the stored car didn't wake.
        Assert.Equal(["wet enable 0", "dry enable 1"], _calls);
        Assert.Equal("dry", loaded.Name);
        Assert.True(loaded.IsStoredAsset);
        Assert.Equal(long.MaxValue, loaded.Big);
        // The end of the curve isn't wrapped in spite of the loop mode: 2 s gives the last key's
        // 3, not the 1 of the start.
        Assert.Equal((1f, 3f), (loaded.Curve!.Evaluate(1.9f), loaded.Curve.Evaluate(2f)));
        Assert.Equal(WrapMode.Loop, loaded.Curve.PostWrapMode);
        Assert.Equal(sheet.Points, loaded.Points);
        Assert.Equal(sheet.Bytes, loaded.Bytes);
        Assert.Equal(sheet.Numbers, loaded.Numbers);
        Assert.Equal(sheet.Levels, loaded.Levels);
        Assert.Equal(sheet.Paint, loaded.Paint);
        Assert.Equal("héllo", loaded.Words!.Text);
        Assert.Same(loaded, loaded.Next!.Next);
        var rule = Assert.IsType<SpeedRule>(loaded.Rules[0]);
        Assert.Equal("pit lane", rule.Title);
        Assert.Equal(80.5, rule.Limit);
        Assert.Equal("car", rule.Link.Target!.Name);
        Assert.True(rule.Link.IsOn);
        Assert.Same(loaded, bundle.Load<Sheet>("settings/dry"));
        // A name that exists with another type gives null, just as an unknown name does.
        Assert.Null(bundle.Load<TextAsset>("dry"));
        Assert.Null(bundle.Load<Sheet>("missing"));
    }

    [Fact]
    public void LoadedTemplateStaysInactiveButItsClonesAreActive()
    {
        (SceneObject car, Marker marker) = MakeCar();
        marker.Sheet = MakeSheet("dry");
        ContentBundle bundle = ContentBundle.Open(Pack("cars", ("car", car)))!;
        SceneObject template = bundle.Load<SceneObject>("car")!;
        // Asking for a component under a scene object's name gives the one on its root.
        Assert.Same(template.GetComponent<Marker>(), bundle.Load<Marker>("car"));
        Assert.Equal("car", template.Name);
        Assert.Equal("Player", template.Tag);
        Assert.Equal(4, template.Layer);
        Assert.True(template.ActiveSelf);
        // The template keeps its own active flag, which its clones take over, yet counts as
        // inactive in the hierarchy and so doesn't wake.
        Assert.False(template.ActiveInHierarchy);
        Transform wheel = template.Transform.Find("wheel")!;
        Marker loaded = wheel.GetComponent<Marker>()!;
        Assert.Equal((false, false), (wheel.SceneObject.ActiveSelf, loaded.Enabled));
        Assert.True(wheel.LocalPosition == Vector3.Up);
        Assert.Same(template.Transform, loaded.Place);
        Assert.Same(template.GetComponent<Marker>(), loaded.Other);
        Assert.DoesNotContain("car wake", _calls);
        Assert.DoesNotContain(Scenes.FindComponents<Marker>(includeInactive: true), static found => found.IsStoredAsset);

        // The clone goes to the active scene, and the workshop is marked as not loaded; a loaded
        // scene is needed for the copy to wake.
        Scenes.Active = Scenes.Create("race");
        SceneObject copy = EngineObject.Clone(template);
        // Only the root wakes, because the wheel was stored inactive.
        Assert.Equal(["car(Clone) wake"], _calls.Where(static call => call.EndsWith("wake")));
        // Assets outside the cloned hierarchy are shared, not copied.
        Assert.Same(loaded.Sheet, copy.Transform.Find("wheel")!.GetComponent<Marker>()!.Sheet);
        Assert.True(copy.InstanceId < 0);

        bundle.Close(destroyLoaded: false);
        // The variable still holds the object; comparison with null is true because the bundle has
        // been closed.
        Assert.True(bundle == null && template != null && loaded.Sheet != null);
    }

    [Fact]
    public void ClosingABundleCanDestroyItsLoadedAssets()
    {
        Sheet sheet = MakeSheet("dry");
        sheet.Words = new TextAsset("words", [65]);
        ContentBundle bundle = ContentBundle.Open(Pack("sheets", ("dry", sheet)))!;
        Sheet loaded = bundle.Load<Sheet>("dry")!;
        bundle.Close(destroyLoaded: true);
        // A destroyed asset equals null but its fields can still be read, which is how the text it
        // refers to is found to be destroyed too.
        Assert.True(loaded == null && loaded!.Words == null);
        Assert.Throws<ObjectDisposedException>(() => bundle.Load<Sheet>("dry"));
    }

    /// <summary>A bundle may be closed while another thread loads its assets. Assets that aren't loaded yet are left out.</summary>
    [Fact]
    public void BundleClosedWhileLoadingReturnsNoAssets()
    {
        ContentBundle bundle = ContentBundle.Open(
            Pack("films", ("first", new Film { Name = "first" }), ("last", new Film { Name = "last" }))
        )!;
        // Set after packing, so that the films made for the bundle don't call it. The first film
        // created by LoadAll then closes the bundle while it is being loaded.
        Film.Made = () => bundle.Close(destroyLoaded: false);
        try
        {
            Assert.Empty(bundle.LoadAll<Film>());
        }
        finally
        {
            // The field is static and would otherwise close this bundle again from films made
            // later.
            Film.Made = null;
        }
        // Neither reading nor replacing was logged: the load stopped before any payload was
        // touched.
        Assert.Empty(_calls);
    }

    [Fact]
    public void BundleCanReferToAssetsOfAnotherOpenBundle()
    {
        (SceneObject car, _) = MakeCar();
        ContentBundle shared = ContentBundle.Open(Pack("shared", ("dry", MakeSheet("dry")), ("car", car)))!;
        Marker user = new SceneObject("user").AddComponent<Marker>();
        user.Sheet = shared.Load<Sheet>("dry");
        // This marker has no name of its own in the bundle, so the reference has to lead through
        // the asset "car"; the error below names that asset.
        user.Other = shared.Load<SceneObject>("car")!.Transform.Find("wheel")!.GetComponent<Marker>();
        var writer = new BundleWriter("users");
        writer.Add("user", user.SceneObject);
        byte[] users = writer.Write();
        Assert.Equal(["shared"], writer.Dependencies);
        Assert.Equal(["users: user user Marker.Place"], writer.EmptyReferences);

        Marker loaded = ContentBundle.Open(users)!.Load<Marker>("user")!;
        // The reference leads to the very object of the open bundle, not to a copy stored with the
        // user.
        Assert.Same(user.Sheet, loaded.Sheet);
        Assert.Same(user.Other, loaded.Other);

        shared.Close(destroyLoaded: true);
        // The same bytes still open without the other bundle, but each reference into it becomes
        // null and logs an error.
        loaded = ContentBundle.Open(users)!.Load<Marker>("user")!;
        Assert.Null(loaded.Sheet);
        ExpectError("users: user needs dry of shared, which isn't open");
        ExpectError("users: user needs car of shared, which isn't open");
    }

    [Fact]
    public void BundlesWithEqualContentHaveEqualBytesAndHashes()
    {
        var first = new BundleWriter("a");
        first.Add("dry", MakeSheet("dry"));
        var second = new BundleWriter("a");
        second.Add("dry", MakeSheet("dry"));
        // Nothing that differs between two runs, such as a time or an instance id, may get into
        // the bytes. The hashes are read only after Write.
        Assert.Equal(first.Write(), second.Write());
        Assert.Equal((first.Hash, first.CheckSum), (second.Hash, second.CheckSum));
        Assert.Equal(first.Hash, ContentHash.Parse(first.Hash.ToString()));

        var third = new BundleWriter("a");
        // The name in the bundle is the same and only the asset's own name differs, so the hash
        // must cover the content.
        third.Add("dry", MakeSheet("wet"));
        third.Write();
        Assert.NotEqual(first.Hash, third.Hash);
    }

    [Fact]
    public void BackgroundLoadsEndInTheNextFrameAndShareLoadedAssets()
    {
        string file = Path.Combine(DataFolder, "sheets.bundle");
        SafeFile.Write(file, Pack("sheets", ("dry", MakeSheet("dry")), ("wet", MakeSheet("wet"))));
        BundleOpening opening = ContentBundle.OpenInBackground(file);
        Assert.False(opening.IsDone);
        GameLoop.Step();
        Assert.True(opening.IsDone);

        AssetLoading one = opening.Bundle!.LoadInBackground<Sheet>("dry");
        // Both requests are under way before the next frame and both want "dry", which must still
        // be loaded only once.
        AssetLoading all = opening.Bundle.LoadAllInBackground<Sheet>();
        GameLoop.Step();
        Assert.Equal((1f, 1f), (one.Progress, all.Progress));
        Assert.Equal(["dry", "wet"], all.All.Select(static sheet => sheet.Name));
        Assert.Same(one.Asset, all.All[0]);
    }

    /// <summary>
    /// Pairs each kind of damage with a piece of the one log line it must cause.
    /// </summary>
    public static TheoryData<string, string> Damages =>
        new()
        {
            { "nothing", "there is no such file" },
            { "cut", "can't open" },
            { "flipped", "check sum" },
            { "empty", "can't open" },
            { "inflated", "can't open" },
        };

    [Theory]
    [MemberData(nameof(Damages))]
    public void MissingOrDamagedBundleFileLogsOneError(string damage, string line)
    {
        var writer = new BundleWriter("sheets");
        writer.Add("dry", MakeSheet("dry"));
        byte[] content = writer.Write();
        string file = Path.Combine(DataFolder, "sheets.bundle");
        // Only this case passes the expected check sum to Open; changing the last byte makes the
        // sum differ.
        if (damage == "flipped")
            content[^1]++;
        // Claim in the archive's directory that the first file is 537 MB long.
        if (damage == "inflated")
            BitConverter.TryWriteBytes(content.AsSpan(content.AsSpan().IndexOf("PK\u0001\u0002"u8) + 24), 0x2000_0000);
        // The end record of a ZIP archive lies in its last bytes, and without it a reader can't
        // find the directory.
        if (damage == "cut")
            content = content[..^30];
        if (damage == "empty")
            content = [];
        if (damage != "nothing")
            File.WriteAllBytes(file, content);
        Assert.Null(ContentBundle.Open(file, damage == "flipped" ? writer.CheckSum : 0));
        Assert.Contains(line, Assert.Single(Errors));
        ExpectError("sheets.bundle");
    }
}
