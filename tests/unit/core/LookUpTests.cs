using Jobs;
using Purchase;
using QuorProfile;
using Zorvik.Common.Player;
using Zorvik.Graphics;
using Zorvik.Notifications;

namespace Zorvik.Tests.Core;

public sealed class LookUpTests : EngineTest
{
    private sealed class Sheet : DataAsset;

    private sealed class NoseCamera : ICameraRacing
    {
        public Racer? Filmed => _targetRacer;

        protected override void Initialize(bool restart) { }
    }

    /// <summary>
    /// A job that does no work of its own. It keeps the arguments it was created with, and it
    /// returns Price as its required purchases, so a test can change the price of a job that
    /// already runs.
    /// </summary>
    private sealed class Repair : Job<QuorJobProfile>
    {
        public object[] Arguments = [];

        public QuorPurchaseContext[]? Price;

        public override QuorPurchaseContext[]? GetRequiredPurchaseContexts() => Price;

        public override string GetLocalizedName(JobNameFormat format) => "repair";

        protected override void InitFromProfiles(object[] args) => Arguments = args;
    }

    [Fact]
    public void SharedResourceIsUnloadedSecondsAfterItsLastUse()
    {
        var writer = new BundleWriter("resources/sheets");
        for (int i = 0; i < 20; i++)
            writer.Add($"sheet{i}", DataAsset.Create<Sheet>());
        SafeFile.Write(Path.Combine(DataFolder, "content", "resources", "sheets.bundle"), writer.Write());
        GameLoop.Stop();
        GameLoop.Start(new GameOptions { DataFolder = DataFolder, ContentFolder = Path.Combine(DataFolder, "content") });
        ResourceManager manager = new SceneObject("manager").AddComponent<ResourceManager>();

        // The sheets are taken inside a local function, so that this method is left with weak
        // references. A strong reference to the whole array would keep the sheets alive and spoil
        // the counts below.
        WeakReference[] sheets = Take(manager);
        // An unknown name yields null, and releasing it must do no harm.
        Assert.Null(manager.GetResource<Sheet>("none"));
        manager.DisposeResource("none");
        // Other code has loaded the resource, too.
        Sheet shared = Resources.Load<Sheet>("sheet2")!;
        GiveBack();
        // A resource that is released too often and then requested again stays loaded.
        manager.DisposeResource("sheet1");
        manager.GetResource<Sheet>("sheet1");
        StepFrames(181);
        // Seven are left: sheet0 to sheet2, which stay for the reasons shown here, and 4 of the 17
        // others. Unloading is therefore spread over time, and the second wait clears the
        // remaining four.
        Assert.Equal(7, CountHeld());
        StepFrames(181);
        Assert.Equal(3, CountHeld());
        Assert.Equal([true, true, true], sheets[..3].Select(static sheet => sheet.IsAlive));
        // Using the variable after the counts keeps sheet2 reachable until then. Without a later
        // use, the collector could take it earlier.
        Assert.True(shared != null);

        static WeakReference[] Take(ResourceManager manager)
        {
            Sheet[] taken = [.. Enumerable.Range(0, 20).Select(i => manager.GetResource<Sheet>($"sheet{i}")!)];
            // A second request returns the same object and counts as a second use. GiveBack
            // releases sheet0 once, so one use remains and the sheet stays loaded.
            Assert.Same(taken[0], manager.GetResource<Sheet>("sheet0"));
            return [.. taken.Select(static sheet => new WeakReference(sheet))];
        }

        void GiveBack()
        {
            foreach (WeakReference sheet in sheets)
                manager.DisposeResource((Sheet)sheet.Target!);
        }

        int CountHeld()
        {
            // A weak reference reports its target as alive until a collection has run, so one is
            // forced before counting.
            GC.Collect();
            return sheets.Count(static sheet => sheet.IsAlive);
        }
    }

    [Fact]
    public void RacerViewShowsItsRacerOnItsPartOfTheScreen()
    {
        NoseCamera template = new SceneObject("nose camera", typeof(Camera)).AddComponent<NoseCamera>();
        template.Transform.LocalPosition = Vector3.Up;
        RaceDebug race = new SceneObject("race").AddComponent<RaceDebug>();
        race.Transform.Position = new Vector3(5f, 0f, 0f);
        var racer = new Racer(race, null, RacerViewType.UnRendered, 0, Racer.NoDevice, TouchController.Config.None, null, 0);
        var view = new RacerView(racer);
        view.SetupView(null, RacerViewType.Split_4, 3);
        NoseCamera camera = view.InstantiateCamera(template)!;
        Assert.Same(racer, camera.Filmed);
        // The template's own offset (0, 1, 0) is added to the position of the race object (5, 0,
        // 0).
        Assert.Equal(new Vector3(5f, 1f, 0f), camera.Transform.Position);
        Assert.Equal((new Rect(0.5f, 0f, 0.5f, 0.5f), "Split#3"), (camera.Camera.Rect, camera.Tag));
        // Of the layers reserved for split views, the camera draws its own and leaves out those of
        // the other players.
        Assert.Equal(1 << view.SplitLayer, camera.Camera.CullingMask & SceneLayers.AllSplits);
        Assert.Null(view.InstantiateCamera<NoseCamera>(null));
    }

    [Fact]
    public void PurchaseContextsAndJobsKeepTheirCustomData()
    {
        var owner = new QuorCarEventProfile();
        Assert.Null(new QuorPurchaseContext().GetCustomData<QuorCarEventProfile>());
        // The lookup goes by assignable type: the string is passed over, and the profile is found
        // through an interface that it implements.
        Assert.Same(owner, new QuorPurchaseContext().AddCustomData("note").AddCustomData(owner).GetCustomData<IJobsOwnerProfile>());

        JobsManager jobs = new SceneObject("jobs").AddComponent<JobsManager>();
        jobs.PopulateFromProfile(owner);
        // The map from job type to component class is static. It has to be filled before the job
        // is created, and it is emptied afterwards so that later tests don't meet this entry.
        JobsManager.BehaviourTypes[JobType.Repair] = typeof(Repair);
        Repair repair = jobs._CreatePlayerProfileJob<Repair>(owner, new QuorJobProfile(60f, 1, JobType.Repair), ["wing"])!;
        JobsManager.BehaviourTypes.Clear();
        Assert.Equal(["wing"], repair.Arguments);
        Assert.Same(jobs.Transform, repair.Transform.Parent);

        // The job runs on the servers' clock.
        ZorvikTime clock = new SceneObject("clock").AddComponent<ZorvikTime>();
        clock._InitializeReference(new DateTime(2026, 7, 1, 12, 0, 0, DateTimeKind.Utc));
        List<string> events = [];
        // All three handlers write to one list, so the final comparison also checks the order in
        // which the manager, the job and the prompt condition report.
        jobs.JobAdded += (_, kind) => events.Add($"{kind}");
        repair.StateChanged += (_, state) => events.Add($"{state}");
        repair.Finished += isDone => events.Add($"{isDone}");
        new FirstRepairPromptCondition().ConnectToObservable((_, _) => events.Add("asked"));
        repair.ProfileSpec!.StartTime = ZorvikTime.Now;
        repair.TryStart(null);
        // At 60 frames a second this is 30 of the job's 60 seconds, hence a ratio of 0.5. The 31
        // seconds that follow bring it to 61, just past the end.
        StepFrames(30 * 60);
        Assert.Equal(0.5f, repair.GetCompletionRatio(), 0.05f);
        StepFrames(31 * 60);
        Assert.Equal(["Starting", "Created", "Processing", "asked", "Complete", "True"], events);
        repair.AcknowledgeCompletion();
        StepFrames(1);
        // The variable still refers to the object. The comparison is true because the engine
        // treats a destroyed component as equal to null.
        Assert.True(repair == null);
    }

    /// <summary>Skipping the rest of a job is free shortly before its end. Earlier, it costs tickets.</summary>
    [Theory]
    [InlineData(1000f, 50f, 0)]
    [InlineData(1000f, 60f, 1)]
    [InlineData(1000f, 170f, 2)]
    [InlineData(20000f, 900f, 0)]
    [InlineData(20000f, 3900f, 51)]
    [InlineData(100f, 30f, 0)]
    public void JobsCanBeSkippedForTicketsOrCancelled(float fullDuration, float left, int minutes)
    {
        // Pricing needs these surroundings: a player profile, a catalog in which a minute costs
        // two tickets, a clock and the managers. The catalog has to be in place before
        // ReadTimePurchasables looks for units of time.
        GameManager game = new SceneObject("game").AddComponent<GameManager>();
        game.Enabled = false;
        game.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.PlayerProfile = new Zorvik.Kivo.Player.KivoPlayerProfile();
        var catalog = DataAsset.Create<PurchaseCatalog>();
        var time = new TimeUnitDescription { _uniqueID = "minute", _segregationFlag = new(3) };
        time.SetDefaultPrice(Consumable.KivoTicket, 2f);
        catalog.Description = new PurchaseDescription { _customDescriptions = [time] };
        new SceneObject("database").AddComponent<Database.DatabaseManager>().Catalogs = [catalog];
        new SceneObject("clock").AddComponent<ZorvikTime>()._InitializeReference(new DateTime(2026, 7, 1, 12, 0, 0, DateTimeKind.Utc));
        new SceneObject("purchases").AddComponent<QuorPurchaseManager>();
        JobsManager jobs = new SceneObject("jobs").AddComponent<JobsManager>();
        jobs.ReadTimePurchasables();
        Repair repair = new SceneObject("repair").AddComponent<Repair>();
        // The start is put into the past: with 1000 seconds in full and 50 left, the job began 950
        // seconds ago and is resumed in the middle of its run.
        repair._ResumeFromProfile(
            new QuorCarEventProfile(),
            new QuorJobProfile(fullDuration, 1, JobType.Repair) { StartTime = ZorvikTime.Now.AddSeconds(left - fullDuration) }
        );
        // The dictionary starts with a foreign entry to show that the computed cost replaces the
        // old content instead of adding to it.
        var cost = new ConsumablesDictionary { [Consumable.XP] = 1f };
        Assert.Equal(minutes, jobs.ComputeFastTrackCost(repair, ref cost));
        // Each minute costs two tickets, so 51 minutes make 102. If skipping is free, a missing
        // entry counts as zero.
        Assert.Equal(minutes * 2f, cost.GetValueOrDefault(Consumable.KivoTicket));
        Assert.False(cost.ContainsKey(Consumable.XP));

        // Without a price (null) a job can be cancelled. With a price, at least one purchase must
        // not be instant, and just those purchases are returned as terminatable.
        Assert.True(repair.CanBeCanceled() && repair.GetTerminatablePurchaseContexts() is null);
        repair.Price = [new QuorPurchaseContext(time)];
        Assert.True(!repair.CanBeCanceled() && repair.GetTerminatablePurchaseContexts() is []);
        repair.Price = [new QuorPurchaseContext(time), new QuorPurchaseContext(time, instantPurchase: false)];
        Assert.True(
            repair.CanBeCanceled()
                && repair.GetTerminatablePurchaseContexts() is [{ InstantPurchase: false }]
                && !repair.HasCollectibleRewards()
        );

        repair.FastTrack();
        StepFrames(1);
        // A free skip completes the job within a frame. In the other cases the job is still
        // processing and goes on to the cancelling part.
        Assert.Equal(minutes == 0 ? JobState.Complete : JobState.Processing, repair.CurrentState);
        if (minutes == 0)
            return;
        repair.Cancel();
        StepFrames(1);
        Assert.Equal(JobState.Canceled, repair.CurrentState);
        // Null means that the callback hasn't run, which also fails the assertion. No frame passes
        // in between, so the callback has to come during the call itself.
        bool? isTold = null;
        repair.AcknowledgeCompletion(rewardsCallback: (isDone, rewards) => isTold = isDone && rewards is null);
        Assert.True(isTold);
    }
}
