using System.Globalization;
using System.Reflection;
using System.Reflection.Emit;
using Zorvik.Assets;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.DownloadableData;
using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Tests.Assets;

public sealed class AssetsBuilderTests : EngineTest
{
    private static string _input = "";
    private static int _title;

    private sealed class Palette : DataAsset
    {
        [Authored]
        internal string Title = "";
    }

    private sealed class Painted : Component
    {
        [Authored]
        internal Palette Palette = null!;

        [Authored]
        internal SceneObject Forgotten = null!;

        [Authored]
        internal SceneObject? Possible = null;

        [Authored(isOptional: false)]
        internal SceneObject? Required = null;
    }

    private sealed class Look : ContentPiece
    {
        public override void Build(ContentOutput content) =>
            content.Resource("Look/Palette", content.Data<Palette>("palette", palette => palette.Title = $"night {_title}"));
    }

    private sealed class Cars : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            var car = new SceneObject("blue");
            Painted painted = car.AddComponent<Painted>();
            painted.Palette = content.From<Look, Palette>("Look/Palette");
            content.Bundle("Cars/Blue", car);
            content.Bundle("cars/red", DownloadableDataDownloadType.Normal).Add("red", new SceneObject("red"));
            content.File("tables/cars.txt", content.Read(_input));
        }
    }

    private sealed class Signs : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            content.From<Cars, SceneObject>("blue");
            byte[] colour = content.Read(_input);
            content.Resource(
                "Signs/Palette",
                content.Data<Palette>("sign", palette => palette.Title = System.Text.Encoding.UTF8.GetString(colour))
            );
        }
    }

    private sealed class FirstPoster : ContentPiece
    {
        public override void Build(ContentOutput content) => MakePoster(content, "first");
    }

    private sealed class SecondPoster : ContentPiece
    {
        public override void Build(ContentOutput content) => MakePoster(content, "second");
    }

    /// <summary>Writes poster.txt if the input file contains this name.</summary>
    private static void MakePoster(ContentOutput content, string maker)
    {
        byte[] input = content.Read(_input);
        if (System.Text.Encoding.UTF8.GetString(input) == maker)
            content.File("poster.txt", input);
    }

    private sealed class Paints : SharedAssets
    {
        private static readonly Palette _day = new() { Name = "day" };

        protected override IEnumerable<(string Path, EngineObject Asset)> Assets => [("Paints/Day", _day)];

        public static Palette Day => _day;
    }

    private sealed class Bikes : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            foreach (string name in new[] { "bikes/fast", "bikes/slow" })
                content.Bundle(name, new SceneObject(name).With<Painted>(painted => painted.Palette = Paints.Day));
        }
    }

    private sealed class Broken : ContentPiece
    {
        public override void Build(ContentOutput content) => content.File("../outside.txt", []);
    }

    private abstract class Lamp : Component
    {
        public abstract void Light();
    }

    private sealed class Torch : Lamp
    {
        public override void Light() => Fire.Burn();
    }

    private static class Fire
    {
        public static void Burn() { }
    }

    private sealed class Lights : ContentPiece
    {
        public override void Build(ContentOutput content)
        {
            Lamp lamp = new SceneObject("lamp").AddComponent<Torch>();
            lamp.Light();
        }
    }

    private sealed class Board : ContentPiece
    {
        public override void Build(ContentOutput content) =>
            content.Resource(
                "Board",
                Picture.Draw("Board", 32, 32, static canvas => Lettering.Write(canvas, "K", 16f, 16f, 16f, Color.White))
            );
    }

    private readonly string _folder;

    public AssetsBuilderTests()
    {
        _folder = Path.Combine(DataFolder, "content");
        _input = Path.Combine(DataFolder, "cars.txt");
        _title = 1;
        File.WriteAllText(_input, "blue");
    }

    private IReadOnlyList<string> Build(params Type[] pieces) => AssetsBuilder.Build(_folder, pieces).Built;

    [Fact]
    public void ContentPiecesAlreadyInTheStoreAreNotBuiltAgain()
    {
        Type[] all = [typeof(Cars), typeof(Look)];
        var store = new ContentStore(Path.Combine(DataFolder, "store"));
        string second = Path.Combine(DataFolder, "second");
        string third = Path.Combine(DataFolder, "third");
        Assert.Equal(["Look", "Cars"], AssetsBuilder.Build(_folder, all, store).Built);
        Assert.Empty(AssetsBuilder.Build(second, all, store).Built);
        Assert.Equal("blue", File.ReadAllText(Path.Combine(second, "tables", "cars.txt")));
        Assert.Empty(Build(all));
        // If build.json is missing, the files are taken from the store again and replace the old files.
        File.Delete(Path.Combine(second, "build.json"));
        Assert.Empty(AssetsBuilder.Build(second, all, store).Built);
        Assert.Equal("cars.txt", Path.GetFileName(Assert.Single(Directory.GetFiles(Path.Combine(second, "tables")))));
        // This file is a link into the store. The damage affects the store too, so the piece must be built again.
        File.WriteAllText(Path.Combine(second, "tables", "cars.txt"), "bl");
        Assert.Equal(["Cars"], AssetsBuilder.Build(second, all, store).Built);
        Assert.Equal("blue", File.ReadAllText(Path.Combine(second, "tables", "cars.txt")));
        // Pieces are built if their input has changed or the store's lists are damaged.
        File.WriteAllText(_input, "green");
        Assert.Equal(["Cars"], AssetsBuilder.Build(second, all, store).Built);
        foreach (string file in Directory.GetFiles(Path.Combine(DataFolder, "store"), "*.json", SearchOption.AllDirectories))
            File.WriteAllText(file, "{");
        Assert.Equal(["Look", "Cars"], AssetsBuilder.Build(third, all, store).Built);
    }

    [Fact]
    public void OnlyStalePiecesAreBuilt()
    {
        Type[] all = [typeof(Cars), typeof(Look)];
        Assert.Equal(["Look", "Cars"], Build(all));
        Assert.Empty(Build(all));

        File.WriteAllText(_input, "red");
        Assert.Equal(["Cars"], Build(all));
        Assert.Equal("red", File.ReadAllText(Path.Combine(_folder, "tables/cars.txt")));

        File.Delete(Path.Combine(_folder, "resources/Look.bundle"));
        Assert.Equal(["Look"], Build(all));

        File.WriteAllText(Path.Combine(_folder, "tables/cars.txt"), "damaged");
        Assert.Equal(["Cars"], Build(all));

        _title = 2;
        File.Delete(Path.Combine(_folder, "resources/Look.bundle"));
        Assert.Equal(["Look", "Cars"], Build(all));

        // After a change in other code, the fingerprints are computed again and stay the same.
        string state = Path.Combine(_folder, "build.json");
        File.WriteAllText(state, File.ReadAllText(state).Replace("\"Code\": \"", "\"Code\": \"older "));
        Assert.Empty(Build(all));

        Assert.Empty(Build(typeof(Look)));
        Assert.False(File.Exists(Path.Combine(_folder, "tables/cars.txt")));
        Assert.True(File.Exists(Path.Combine(_folder, "resources/Look.bundle")));
    }

    /// <summary>Progress is only shown while something is built, not while the builder looks for changes.</summary>
    [Fact]
    public void ProgressIsReportedOnlyWhilePiecesAreBuilt()
    {
        string shown = "";
        Start();
        Assert.Equal("2 of 2", shown);
        shown = "";
        Start();
        Assert.Equal("", shown);

        void Start() => AssetsBuilder.Build(_folder, [typeof(Cars), typeof(Look)], progress: (ready, all) => shown = $"{ready} of {all}");
    }

    /// <summary>Windows can't replace open files, so the builder must close resources before it updates them.</summary>
    [Fact]
    public void RebuildReplacesOpenResourceFiles()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        Type[] all = [typeof(Cars), typeof(Look), typeof(Signs)];
        Build(all);
        File.WriteAllText(_input, "red");
        Assert.Equal(["Cars", "Signs"], Build(all));
    }

    /// <summary>The folder may contain files for another platform. The pieces with these files are built again.</summary>
    [Fact]
    public void PiecesWithFilesForAnotherPlatformAreRebuilt()
    {
        Type[] all = [typeof(Cars), typeof(Look), typeof(VibrationFiles)];
        global::Engine.Platform own = Device.Platform;
        try
        {
            Device.Platform = global::Engine.Platform.OSXPlayer;
            Build(all);
        }
        finally
        {
            Device.Platform = own;
        }
        Assert.Equal(["VibrationFiles", "Cars"], Build(all));
        foreach (string bundle in new[] { "cars/blue", ContentPaths.ManifestName })
            Assert.True(File.Exists(Path.Combine(_folder, ContentPaths.Bundles, bundle)), bundle);
        Assert.NotEmpty(Directory.GetFiles(Path.Combine(_folder, VibrationControl.FileFolder)));
    }

    /// <summary>Glyphs that were built with a substitute font are built again once the right font is installed.</summary>
    [Fact]
    public void PiecesDrawnWithASubstituteFontAreRebuilt()
    {
        Type[] all = [typeof(Board), typeof(Look)];
        string store = Path.Combine(DataFolder, "store");
        Assert.Equal(["Board", "Look"], AssetsBuilder.Build(_folder, all, new ContentStore(store)).Built);
        string[] files = [Path.Combine(_folder, "build.json"), .. Directory.GetFiles(store, "*.json", SearchOption.AllDirectories)];
        foreach (string file in files)
            File.WriteAllText(file, File.ReadAllText(file).Replace(Lettering.FamilyInUse, "Thin Serif"));
        Assert.Equal(["Board"], AssetsBuilder.Build(_folder, all, new ContentStore(store)).Built);
        Assert.Empty(AssetsBuilder.Build(_folder, all, new ContentStore(store)).Built);
    }

    /// <summary>A lost or damaged list of all content is written again without building any piece.</summary>
    [Fact]
    public void LostOrDamagedContentListsAreWrittenAgain()
    {
        Type[] all = [typeof(Cars), typeof(Look)];
        Build(all);
        string[] lists = [$"{ContentPaths.Bundles}/{ContentPaths.ManifestName}", "downloads/version.json", "resources/Downloads.bundle"];
        foreach (string list in lists)
        {
            string file = Path.Combine(_folder, list);
            byte[] whole = File.ReadAllBytes(file);
            File.Delete(file);
            Assert.Empty(Build(all));
            Assert.Equal(whole, File.ReadAllBytes(file));
            File.WriteAllText(file, "damaged");
            Assert.Empty(Build(all));
            Assert.Equal(whole, File.ReadAllBytes(file));
        }
    }

    [Fact]
    public void UnwritableContentFolderIsNamedInTheError()
    {
        File.WriteAllText(_folder, "no folder");
        InvalidOperationException refusal = Assert.Throws<UnwritableContentException>(() =>
            Build(typeof(Look), typeof(Bikes), typeof(Paints))
        );
        Assert.Contains(_folder, refusal.Message);
    }

    [Fact]
    public void OutputFileCanMoveFromOneContentPieceToAnother()
    {
        foreach (string maker in new[] { "second", "first", "second" })
        {
            File.WriteAllText(_input, maker);
            Build(typeof(FirstPoster), typeof(SecondPoster));
            Assert.Equal(maker, File.ReadAllText(Path.Combine(_folder, "poster.txt")));
        }
    }

    [Fact]
    public void BuiltBundlesAreListedInTheManifestAndKeepTheirReferences()
    {
        BuildReport report = AssetsBuilder.Build(_folder, [typeof(Cars), typeof(Look)]);
        Assert.Equal(["cars/blue: blue blue Painted.Forgotten", "cars/blue: blue blue Painted.Required"], report.EmptyReferences);
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });

        string bundles = Path.Combine(_folder, ContentPaths.Bundles);
        ContentManifest manifest = ContentBundle.Open(Path.Combine(bundles, "AssetBundles"))!.LoadAll<ContentManifest>()[0];
        Assert.Equal(["cars/blue", "cars/red"], manifest.BundleNames);
        string[] text = File.ReadAllLines(Path.Combine(_folder, "downloads/cars/red.manifest"));
        Assert.Equal("ManifestFileVersion: 0", text[0]);
        Assert.Equal(manifest.GetCheckSum("cars/red").ToString(), text[1].Split(':')[1].Trim());
        Assert.Equal(manifest.GetHash("cars/red"), ContentHash.Parse(text[5].Split(':')[1].Trim()));

        Painted painted = ContentBundle.Open(Path.Combine(bundles, "cars/blue"))!.Load<Painted>("blue")!;
        Assert.Equal("night 1", painted.Palette!.Title);
        Assert.Same(Resources.Load<Palette>("Look/Palette"), painted.Palette);
    }

    /// <summary>Content that is built while the engine is running can be loaded at once.</summary>
    [Fact]
    public void ResourcesBuiltWhileTheGameRunsCanBeLoadedImmediately()
    {
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        Assert.False(Resources.Exists("Look/Palette"));
        AssetsBuilder.Build(_folder, [typeof(Look)]);
        Assert.NotNull(Resources.Load<Palette>("Look/Palette"));
    }

    [Fact]
    public void BundlesShareTheReferencedResourceInsteadOfACopy()
    {
        Build(typeof(Bikes), typeof(Paints));
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = _folder });
        foreach (string name in new[] { "fast", "slow" })
        {
            Painted painted = ContentBundle.Open(Path.Combine(_folder, ContentPaths.Bundles, "bikes", name))!.Load<Painted>(name)!;
            Assert.Same(Resources.Load<Palette>("Paints/Day"), painted.Palette);
        }
    }

    [Fact]
    public void FailedContentPieceIsRebuiltNextTimeAndDoesntStopOthers()
    {
        BuildReport report = AssetsBuilder.Build(_folder, [typeof(Broken), typeof(Look)]);
        Assert.Equal(["Look"], report.Built);
        Assert.Equal(["Broken"], report.Failed);
        Assert.False(File.Exists(Path.Combine(DataFolder, "outside.txt")));
        ExpectError("Broken can't be built");

        // A failed piece is built again each time. To cause this, the builder clears the fingerprint of the piece's last successful build. Clear
        // Look's fingerprint here to check that Look is then built again.
        string state = Path.Combine(_folder, "build.json");
        Assert.Equal(["Broken"], AssetsBuilder.Build(_folder, [typeof(Broken), typeof(Look)]).Failed);
        ExpectError("Broken can't be built");
        File.WriteAllText(
            state,
            System.Text.RegularExpressions.Regex.Replace(File.ReadAllText(state), "\"Fingerprint\": \"[^\"]+", "\"Fingerprint\": \"")
        );
        Assert.Equal(["Look"], AssetsBuilder.Build(_folder, [typeof(Broken), typeof(Look)]).Built);
        ExpectError("Broken can't be built");
    }

    /// <summary>
    /// A piece depends only on code that it runs. A change in the gearbox must not rebuild the circuits, because that takes minutes.
    /// </summary>
    [Theory]
    [InlineData(typeof(Lights), typeof(Fire), true)]
    [InlineData(typeof(CatalogDatabase), typeof(GearBox), true)]
    [InlineData(typeof(Larkmoor), typeof(GearBox), false)]
    public void CodeFingerprintCoversOnlyCodeThatThePieceRuns(Type piece, Type code, bool runs) =>
        Assert.Equal(runs, new CodeFingerprint().Reaches(piece, code));

    [Fact]
    public void CodeFingerprintDoesntDependOnTheSystemLanguage()
    {
        CultureInfo before = CultureInfo.CurrentCulture;
        string fingerprint = new CodeFingerprint().Of(typeof(CatalogDatabase));
        try
        {
            CultureInfo.CurrentCulture = new CultureInfo("sv-SE");
            Assert.Equal(fingerprint, new CodeFingerprint().Of(typeof(CatalogDatabase)));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void CodeFingerprintChangesOnlyIfACalledHelperChanges()
    {
        Assert.Equal(Fingerprint(helper: 1, unrelated: 1), Fingerprint(helper: 1, unrelated: 2));
        Assert.NotEqual(Fingerprint(helper: 1, unrelated: 1), Fingerprint(helper: 2, unrelated: 1));

        // Compiles a piece that calls one of two helpers.
        static string Fingerprint(int helper, int unrelated)
        {
            var assembly = new PersistedAssemblyBuilder(new AssemblyName("Zorvik.Compiled"), typeof(object).Assembly);
            ModuleBuilder module = assembly.DefineDynamicModule("Zorvik.Compiled");
            TypeBuilder helpers = module.DefineType("Helpers", TypeAttributes.Public | TypeAttributes.Abstract | TypeAttributes.Sealed);
            MethodBuilder used = Returning("Used", helper);
            Returning("Unrelated", unrelated);
            TypeBuilder piece = module.DefineType("Piece", TypeAttributes.Public, typeof(ContentPiece));
            ILGenerator build = piece
                .DefineMethod("Build", MethodAttributes.Public | MethodAttributes.Virtual, null, [typeof(ContentOutput)])
                .GetILGenerator();
            build.Emit(OpCodes.Call, used);
            build.Emit(OpCodes.Pop);
            build.Emit(OpCodes.Ret);
            helpers.CreateType();
            piece.CreateType();
            using var file = new MemoryStream();
            assembly.Save(file);
            return new CodeFingerprint().Of(Assembly.Load(file.ToArray()).GetType("Piece")!);

            MethodBuilder Returning(string name, int value)
            {
                MethodBuilder method = helpers.DefineMethod(name, MethodAttributes.Public | MethodAttributes.Static, typeof(int), []);
                method.GetILGenerator().Emit(OpCodes.Ldc_I4, value);
                method.GetILGenerator().Emit(OpCodes.Ret);
                return method;
            }
        }
    }
}
