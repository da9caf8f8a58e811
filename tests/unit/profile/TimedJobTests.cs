/*
 * Runs jobs and purchases against a real jobs manager and game manager, with a clock that starts
 * at a fixed time. The constructor prepares these for each test and registers one job type in a
 * static table, which Dispose empties again. The job tests follow a job from its stored profile
 * through events to removal, and compute the price of skipping its remaining time. The purchase
 * tests execute an operation, step some frames, answer in place of the network and then check the
 * wallet.
 */
using Jobs;
using Network;
using Purchase;
using QuorPlayer.Operations;
using QuorProfile;
using Zorvik.GameManagement;
using Zorvik.Kivo.Player;
using Zorvik.Notifications;

namespace Zorvik.Tests.Profile;

/// <summary>Tests jobs that take time, and purchases that are paid from the player's wallet.</summary>
public sealed class TimedJobTests : GameTest
{
    private readonly GameManager _game;
    private readonly JobsManager _jobs;

    public TimedJobTests()
    {
        _game = new SceneObject("game").AddComponent<GameManager>();
        // Even while disabled, the manager provides the game contexts and permissions, which is
        // what the tests need from it.
        _game.Enabled = false;
        _jobs = new SceneObject("jobs").AddComponent<JobsManager>();
        new SceneObject("clock").AddComponent<ZorvikTime>()._InitializeReference(new DateTime(2026, 7, 1, 12, 0, 0, DateTimeKind.Utc));
        // Only this type gets a behaviour, so jobs of other types can't be created from a profile.
        JobsManager.BehaviourTypes[JobType.Recreative] = typeof(Leisure);
    }

    /// <summary>
    /// The table is static and would otherwise carry its entry over into other tests.
    /// </summary>
    public override void Dispose()
    {
        JobsManager.BehaviourTypes.Clear();
        base.Dispose();
    }

    /// <summary>
    /// The smallest job that can run: it requires no purchase and has a fixed name.
    /// </summary>
    private sealed class Leisure : Job<QuorJobProfile>
    {
        public override QuorPurchaseContext[]? GetRequiredPurchaseContexts() => null;

        public override string GetLocalizedName(JobNameFormat format) => "leisure";
    }

    [Fact]
    public void JobsResumeFromTheirStoredProfiles()
    {
        var owner = new QuorPlayerProfile { AuthLogin = "p7" };
        // The count grows with each profile, so the durations are 7200, 7201 and 7202 and identify
        // the jobs in the events.
        foreach (JobType type in new[] { JobType.Recreative, JobType.Training, JobType.Recreative })
            owner.JobProfiles.Add(new QuorJobProfile(7200f + owner.JobProfiles.Count, 1, type) { StartTime = ZorvikTime.Now });
        List<string> events = [];
        _jobs.JobAdded += (job, kind) => events.Add($"{job.ProfileCommon!.FullDuration} {kind}");
        _jobs.JobRemoved += job => events.Add($"{job.ProfileCommon!.FullDuration} removed");
        _jobs.JobFinished += (_, isDone) => events.Add($"{isDone}");
        // The condition fits recreative jobs of an hour or more. Resumed jobs must not trigger it,
        // though they are long enough, but a newly started one must.
        var condition = new JobPushPromptCondition { JobType = JobType.Recreative, JobMinTime = 3600f };
        condition.ConnectToObservable((_, _) => events.Add("asked"));
        _jobs.PopulateFromProfile(owner);

        // The second job isn't resumed, because its type isn't in `BehaviourTypes`.
        Assert.Equal(["7200 Resumed", "7202 Resumed"], events);
        Assert.Equal(3, owner.JobProfiles.Count);
        Assert.NotNull(Scenes.FindObject("p7 Jobs"));
        List<IJob> jobs = [];
        _jobs.RetrieveJobs(owner, ref jobs, discardStartingJobs: true);
        Assert.Equal(2, jobs.Count);
        events.Clear();
        // Cancelling reports the job as finished but not done. It is removed only when the
        // completion is acknowledged.
        jobs[0].Cancel();
        StepFrames(1);
        jobs[0].AcknowledgeCompletion();
        Assert.Equal(["False", "7200 removed"], events);
        events.Clear();

        var begun = _jobs._CreatePlayerProfileJob<Leisure>(owner, new QuorJobProfile(7205f, 1, JobType.Recreative), [])!;
        // The new job exists but hasn't been started, so it is discarded here and just the job of
        // 7202 seconds is found.
        jobs.Clear();
        _jobs.RetrieveJobs(owner, ref jobs, discardStartingJobs: true);
        Assert.Single(jobs);
        begun.TryStart(null);
        StepFrames(2);
        Assert.Equal(["7205 Created", "asked"], events);
        // The profile of the cancelled job is gone and the new one has been added. The training
        // job's profile is still kept, although it has no behaviour.
        Assert.Equal(3, owner.JobProfiles.Count);

        _jobs.ClearJobs(owner);
        StepFrames(1);
        // The variable still refers to the job, but a destroyed component compares equal to null.
        // The step before gives the destruction time to happen.
        Assert.False(_jobs.KnowsOwner(owner) || begun != null);
        Assert.Null(Scenes.FindObject("p7 Jobs"));
    }

    /// <summary>
    /// The price is the number of whole units plus one: 600 seconds in units of 60 cost 11, and 91
    /// seconds in units of 90 cost 2. Free time is taken off first and depends on the base
    /// duration. Of 3600 seconds the last 150 are free, but of 100 seconds the last 40 cost a unit.
    /// For 20000 seconds, the free time lowers the price from 334 to 319.
    /// </summary>
    [Theory]
    [InlineData(1000f, 3600f, false, 60, 14)]
    [InlineData(150f, 3600f, false, 60, 0)]
    [InlineData(40f, 100f, false, 60, 1)]
    [InlineData(20000f, 40000f, false, 60, 319)]
    [InlineData(600f, 40000f, true, 60, 11)]
    [InlineData(1f, 3600f, true, 60, 1)]
    [InlineData(91f, 3600f, true, 90, 2)]
    public void FastTrackingAJobIsPaidPerTimeUnitAfterTheFreeTime(
        float seconds,
        float baseDuration,
        bool ignoreFreeTime,
        int unit,
        int expected
    )
    {
        _jobs.TimeUnitLength = unit;
        Assert.Equal(unit, _jobs.TimeUnitLength);
        Assert.Equal(expected, _jobs.ComputePayingTimeUnit(seconds, baseDuration, ignoreFreeTime));
        // Without this permission, skipping is free whatever the remaining time is.
        _game.RemovePermissions(GamePermissionFlags.MustPayFastTrack);
        Assert.Equal(0, _jobs.ComputePayingTimeUnit(seconds, baseDuration, ignoreFreeTime));
    }

    /// <summary>
    /// What the test does in place of the network. None sends nothing, and Lost drops the
    /// connection instead of answering. The enum is public because a public test method takes it as
    /// a parameter.
    /// </summary>
    public enum Answer
    {
        None = 0,
        Yes = 1,
        No = 2,
        Lost = 3,
    }

    /// <summary>
    /// A purchase with a chosen price that records whether its goods were handed over.
    /// </summary>
    private sealed class Purchase(Consumable currency, float cost, bool waits) : QuorPlayerPurchaseOperation
    {
        public bool IsGiven;

        /// <summary>
        /// Decides whether the operation ends by itself or stays open until an answer arrives.
        /// </summary>
        public override bool WaitNetworkAnswer() => waits;

        public override void HandleNetworkSuccess() => IsGiven = true;

        public override float GetCost(out Consumable paidIn)
        {
            paidIn = currency;
            return cost;
        }
    }

    /// <summary>The player has ten tickets. If the services refuse a purchase, the player gets the tickets back.</summary>
    [Theory]
    [InlineData(Consumable.KivoTicket, 10f, false, Answer.None, PurchaseEnding.Success, 0f)]
    [InlineData(Consumable.KivoTicket, 11f, false, Answer.None, PurchaseEnding.User_Cancel, 10f)]
    [InlineData(Consumable.KivoTicket, 4f, false, Answer.Yes, PurchaseEnding.Success, 6f)]
    [InlineData(Consumable.KivoTicket, 4f, false, Answer.No, PurchaseEnding.Fail, 10f)]
    [InlineData(Consumable.KivoTicket, 4f, true, Answer.Yes, PurchaseEnding.Success, 10f)]
    [InlineData(Consumable.KivoTicket, 4f, true, Answer.No, PurchaseEnding.Fail, 10f)]
    [InlineData(Consumable.KivoTicket, 4f, true, Answer.Lost, PurchaseEnding.Fail, 10f)]
    [InlineData(Consumable.XP, 1f, false, Answer.None, PurchaseEnding.User_Cancel, 10f)]
    public void RefusedPurchaseRefundsItsTickets(
        Consumable currency,
        float cost,
        bool waits,
        Answer answer,
        PurchaseEnding ending,
        float left
    )
    {
        var player = new KivoPlayerProfile();
        _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = player;
        player.WalletProfile.ApplyCurrency(Consumable.KivoTicket, 10f, silent: true, raiseEvent: false);
        var purchase = new Purchase(currency, cost, waits);
        purchase.Execute();
        StepFrames(3);
        // After a few frames, a purchase that doesn't wait is already complete, and one that waits
        // must still be open.
        Assert.NotEqual(waits, purchase.IsDone);
        if (answer == Answer.Lost)
            _game.GetGameContext<IInitializerGameContext>()!.OnDisconnection();
        else if (answer != Answer.None)
            purchase.OnNetworkMoneyPerformed(answer == Answer.Yes, null);
        StepFrames(5);
        Assert.True(purchase.IsDone);
        Assert.Equal(ending, purchase.PurchaseEnding);
        // A purchase that doesn't wait takes its 4 tickets at once and returns them on a refusal.
        // One that waits leaves the wallet at 10, even after a positive answer.
        Assert.Equal(left, player.WalletProfile.KivoTickets);
        // Success alone doesn't hand over the goods. That takes a positive answer.
        Assert.Equal(answer == Answer.Yes, purchase.IsGiven);
        // The failure is logged only when a purchase that had already ended is refused.
        if (answer == Answer.No && !waits)
            ExpectError("Network responded with a fail");
    }

    [Fact]
    public void BuildingFloorPurchasesCostNothing()
    {
        _game.GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = new KivoPlayerProfile();
        // The key is the building's UID and the value is the number of floors, so this asks for
        // two floors on building 3.
        var floors = new QuorPurchaseFloorsOperation(new() { [3] = 2 });
        floors.Execute();
        StepFrames(1);
        Assert.Equal(PurchaseEnding.Success, floors.PurchaseEnding);
        Assert.Equal(Consumable.ResourcePoint, floors.Currency);
        Assert.Equal(0f, floors.Cost);
        Assert.Equal(2, floors.FloorsCountByUID[3]);
    }
}
