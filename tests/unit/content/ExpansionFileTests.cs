namespace Zorvik.Tests.Content;

/// <summary>The large expansion files next to an Android package.</summary>
public sealed class ExpansionFileTests : GameTest
{
    private sealed class Store : IExpansionFileService
    {
        public string? Main;
        public string? Patch;
        public int Requests;

        public string? Folder => "expansions";

        public string? FindMainFile(string folder) => Main;

        public string? FindPatchFile(string folder) => Patch;

        public void RequestDownload() => Requests++;
    }

    [Theory]
    [InlineData(true, "patch.obb")]
    [InlineData(false, "main.obb")]
    public void PrefetchWaitsUntilTheExpansionFilesAreDownloaded(bool hasPatch, string expectedPath)
    {
        ObbManager manager = ObbManager.Instance;
        manager.Enabled = true;
        manager.HasPatch = hasPatch;
        var store = new Store();
        IExpansionFileService service = ObbManager.Service;
        global::Engine.Platform own = Device.Platform;
        ObbManager.Service = store;
        Device.Platform = global::Engine.Platform.Android;
        try
        {
            IAsyncOperation prefetch = manager.CreatePrefetchOperation();
            prefetch.Execute();
            StepFrames(60);
            Assert.Equal((false, 1), (prefetch.IsDone, store.Requests));
            store.Main = "main.obb";
            StepFrames(60);
            Assert.Equal(!hasPatch, prefetch.IsDone);
            store.Patch = "patch.obb";
            StepFrames(60);
            Assert.Equal((true, expectedPath), (prefetch.IsDone, manager.AssetBundlesPath));
            Assert.EndsWith("End Prefetch\r\n", manager.LogMessage);

            // The player has removed the file in the meantime.
            manager.Items["car"] = new ObbManager.Item { Length = 10 };
            Assert.Null(manager.GetAssetBundle("Car"));
            ExpectError("[Obb] Failed to read Car");
        }
        finally
        {
            ObbManager.Service = service;
            Device.Platform = own;
        }
    }
}
