namespace Zorvik.Tests.Core;

public sealed class HostedObjectTests : EngineTest
{
    private sealed class Lamp
    {
        public Texture? Glass;
        public Texture? Cover;
        public SceneObject? Pole;
        public Texture? Missing = null;
        public int Watts;

        private readonly List<string> _calls = [];

        public List<string> Calls => _calls;

        public void OnAttachToComponent(ExtendedComponent component) => Calls.Add($"attach {component.Name}");

        public void OnWake() => Calls.Add("wake");

        public void OnEnable() => Calls.Add("enable");

        public void OnFrame() => Calls.Add("frame");

        public void OnLevelLoaded() => Calls.Add("level");

        public void OnDestroy() => Calls.Add("destroy");

        public void Switch(int watts) => Watts = watts;
    }

    private sealed class Pages
    {
        public List<string> Titles = [];
    }

    private sealed class Book : Dtd.DtdDataAsset<Pages>;

    [Fact]
    public void HostedObjectIsCopiedAndDestroyedWithItsComponent()
    {
        ExtendedComponent.NextTypeToCreate = typeof(Lamp);
        var street = new SceneObject("street");
        ExtendedComponent component = street.AddComponent<ExtendedComponent>();
        Assert.Null(ExtendedComponent.NextTypeToCreate);
        var lamp = (Lamp)component.Instance!;
        var pole = new SceneObject("pole");
        pole.Transform.SetParent(street.Transform);
        lamp.Cover = new Texture(1, 1);
        lamp.Glass = lamp.Cover;
        lamp.Pole = pole;
        Assert.True(component.SendMessageToInstance("Switch", 60));
        Assert.False(component.SendMessageToInstance("Explode"));
        street.SendMessageRecursive("OnLevelLoaded", bIncludeInactive: true);
        GameLoop.Step();
        Assert.Equal(["attach street", "wake", "enable", "level", "frame"], lamp.Calls);

        SceneObject twin = EngineObject.Clone(street);
        var copy = (Lamp)twin.GetComponent<ExtendedComponent>()!.Instance!;
        Assert.NotSame(lamp, copy);
        Assert.Equal(60, copy.Watts);
        Assert.True(ReferenceEquals(lamp.Glass, copy.Glass) && ReferenceEquals(lamp.Glass, copy.Cover) && copy.Missing is null);
        Assert.Same(twin.Transform.GetChild(0).SceneObject, copy.Pole);
        Assert.Equal("attach street(Clone)", copy.Calls[0]);
        EngineObject.DestroyNow(street);
        Assert.Equal("destroy", lamp.Calls[^1]);

        ExtendedComponent empty = new SceneObject("empty").AddComponent<ExtendedComponent>();
        Assert.Null(EngineObject.Clone(empty).Instance);
    }

    [Fact]
    public void DtdDataAssetStoresItsPlainObject()
    {
        Book book = DataAsset.Create<Book>();
        book.Instance.Titles.Add("What's new");
        var writer = new BundleWriter("books");
        writer.Add("book", book);
        Book loaded = ContentBundle.Open(writer.Write())!.Load<Book>("book")!;
        Assert.Equal(["What's new"], loaded.Instance.Titles);

        loaded._buffer = [];
        ((IAfterLoad)loaded).AfterLoad();
        Assert.Empty(loaded.Instance.Titles);
        Assert.Same(loaded.Instance, loaded.Instance);
    }
}
