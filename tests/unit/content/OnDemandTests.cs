using Zorvik.Odr;
using Zorvik.Savegame;

namespace Zorvik.Tests.Content;

/// <summary>Content that is downloaded by tag, simulated without a platform's service.</summary>
public sealed class OnDemandTests : GameTest
{
    private const float FetchTime = 1f;

    private readonly OdrManager _manager = DataAsset.Create<OdrManager>();

    public OnDemandTests()
    {
        _manager._simulate = true;
        _manager._enableLog = false;
        _manager._simulateTimeMin = FetchTime;
        _manager._simulateTimeMax = FetchTime;
        _manager._simulateTimeCheckDisk = 0.1f;
        OdrManager.InitInstance(_manager);
    }

    private OdrTag Add(string name, params OdrTag[] needed)
    {
        var tag = new OdrTag("", name) { Label = name };
        tag.AddSize(Device.Platform, 1000);
        tag.Dependencies.AddRange(needed.Select(static other => other.Guid));
        _manager.OdrTags.Add(tag);
        return tag;
    }

    private RoutineEx Fetch(OdrTag tag, string bundle = "", bool canCancel = true) =>
        RoutineManager.Start(_manager.LoadOdr(tag, priority: 1f, silent: false, canCancel, bundle));

    private static int CountFrames(RoutineEx routine)
    {
        int frames = 0;
        for (; !routine.IsDone && frames < 1000; frames++)
            GameLoop.Step();
        return frames;
    }

    [Theory]
    [InlineData("Tracks/Hills", "hills")]
    [InlineData("tracks/hills/road", "hills")]
    [InlineData("tracks/hillside", "default")]
    [InlineData("tracks/hills/night/lamps", "night")]
    [InlineData("night", "night")]
    public void FolderTagAppliesToAllBundlesBelowIt(string path, string tag)
    {
        OdrTag hills = Add("hills");
        OdrTag night = Add("night");
        _manager.AddFolderTag("Tracks/Hills", hills, strictFolderName: true, ["tracks/hills/night"]);
        _manager.AddFolderTag("tracks/hills/night", night, strictFolderName: true, new List<string>());
        Assert.Equal(tag, _manager.FindOdrTagByAssetBundleFilePath(path)!.Name);
    }

    [Fact]
    public void FinishedDownloadFreesItsSlotAndIsNotRepeated()
    {
        for (int i = 0; i < 5; i++)
            Fetch(Add($"used{i}"), bundle: $"Bundles/{i}");
        OdrTag sixth = Add("sixth");
        // The sixth download waits until one of the five others has ended.
        Assert.InRange(CountFrames(Fetch(sixth)), 115, 130);
        _manager.ResourceRemoved(["bundles/0"]);
        Assert.InRange(CountFrames(Fetch(sixth)), 5, 12);
        Assert.InRange(CountFrames(Fetch(_manager.FindOdrTag(_manager.OdrTags[1].Guid))), 0, 2);
    }

    [Fact]
    public void CancelledDownloadEndsAtOnceAndCyclicDependenciesLoad()
    {
        OdrTag first = Add("first");
        OdrTag second = Add("second", first);
        first.Dependencies.Add(second.Guid);
        RoutineEx fetch = Fetch(first);
        StepFrames(10);
        _manager.CancelRequests(onlySilent: false);
        Assert.InRange(CountFrames(fetch), 0, 5);
        Assert.Empty(_manager.OdrTagsDownloaded.OdrProgressionDatas);
        Assert.InRange(CountFrames(Fetch(first, canCancel: false)), 55, 70);
        Assert.Equal(["first", "second"], _manager.OdrTagsDownloaded.OdrProgressionDatas.Select(static entry => entry.OdrTagName).Order());
    }

    [Fact]
    public void StoredDownloadsOmitTagsThatNoLongerExist()
    {
        Savegame.Savegame.Mount();
        foreach (string name in new[] { "kept", "gone" })
            CountFrames(Fetch(Add(name)));
        _manager.SaveOdrTagsDownloaded();
        _manager.OdrTagsDownloaded.OdrProgressionDatas.Clear();
        _manager.OdrTags.RemoveAt(1);
        _manager.LoadOdrTagsDownloaded();
        Assert.Equal("kept", Assert.Single(_manager.OdrTagsDownloaded.OdrProgressionDatas).OdrTagName);
        Assert.False(_manager.OdrTagsDownloaded.SetFromJSON(JSONNode.Parse("[{\"_versionDownloaded\":\"1\"}]")));
        Assert.True(_manager.OdrTagAlreadyDownloaded("kept"));
    }
}
