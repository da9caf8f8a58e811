using System.Collections;
using Jobs;
using MessageBoard;
using Vehicle;

namespace Purchase;

/// <summary>How a job is ended early.</summary>
public enum JobActionWhenEngineerRequired
{
    FastTrack = 0,
    Cancel = 1,
}

/// <summary>A job to end early, and how to end it.</summary>
public sealed record JobsToTerminateInfos(IJob Job, JobActionWhenEngineerRequired Action, bool Mandatory);

// The prices of jobs, and ways to end jobs early.
public static partial class PurchaseHelper
{
    /// <summary>Ends a job immediately. If this costs tickets, the player has to agree first.</summary>
    /// <param name="callback">Receives true once the job is over, or false if the player declined or the payment failed.</param>
    public static void SafeFastTrackJob(IJob candidateJob, Action<bool>? callback)
    {
        if (GameManager.TryGetInstance?.PlayerProfile is not { } player || DatabaseManager.TryGetInstance is null)
        {
            Logger.LogError(nameof(PurchaseHelper), "Trying to SafeFastTrackJob, but we have no database/ no conversion desc !");
            callback?.Invoke(false);
            return;
        }
        RoutineManager.Start(Hurry());

        IEnumerator Hurry()
        {
            if (ComputeFastTrackCost(candidateJob).ContainsKey(PremiumConsumable))
            {
                var question = new WaitConfirmDialogRoutineResult
                {
                    OverallPriceRefreshFunc = () => ComputeFastTrackCost(candidateJob),
                    JobsToEnd = [new JobsToTerminateInfos(candidateJob, JobActionWhenEngineerRequired.FastTrack, Mandatory: true)],
                };
                yield return WaitConfirmDialog(ConfirmDialogType.FastTrack, question);
                bool isAgreed = question.Result != DialogButtonResult.Cancel;
                if (isAgreed && FindMissing(player.WalletProfile, ComputeFastTrackCost(candidateJob)) is { } missing)
                {
                    yield return SuggestCashShop(missing, new RoutineResult());
                    isAgreed = false;
                }
                if (!isAgreed)
                {
                    callback.Alive?.Invoke(false);
                    yield break;
                }
            }
            bool? isPaid = null;
            candidateJob.FastTrack(isDone => isPaid = isDone);
            while (isPaid is null)
                yield return null;
            while (isPaid == true && !candidateJob.IsFinished())
                yield return null;
            callback.Alive?.Invoke(isPaid == true);
        }
    }

    public static void EndJobs(List<JobsToTerminateInfos> jobs)
    {
        foreach (JobsToTerminateInfos job in jobs)
        {
            if (job.Action == JobActionWhenEngineerRequired.Cancel)
                job.Job.Cancel();
            else
                job.Job.FastTrack();
        }
    }

    public static ConsumablesDictionary ComputeJobsFastTrackCost(List<JobsToTerminateInfos> jobs) =>
        jobs.Where(static job => job.Action == JobActionWhenEngineerRequired.FastTrack)
            .Aggregate(new ConsumablesDictionary(), static (sum, job) => sum + ComputeFastTrackCost(job.Job));

    public static ConsumablesDictionary ComputeJobPurchasableCost(IJob job) => GetTotalPrice(job.GetRequiredPurchaseContexts() ?? []);

    /// <summary>
    /// Returns whether the job contains a cosmetic change to a car, or an item that costs tickets. Items that the player already owns count too.
    /// </summary>
    public static bool IsJobPurchasablePremium(IJob job)
    {
        return Array.Exists(job.GetRequiredPurchaseContexts() ?? [], IsPremium);

        static bool IsPremium(QuorPurchaseContext context)
        {
            bool costsTickets = context.GetPrices(disregardPurchaseHistory: true).GetValueOrDefault(PremiumConsumable) > 0f;
            return costsTickets || IsCosmetic(context.Purchasable);
        }
    }

    private static bool IsCosmetic(IPurchasable? item) =>
        item switch
        {
            PaintDescription or DecalDescription => true,
            PartDescription part => part.PartCollection.PartType.IsCosmetic(),
            _ => false,
        };

    private static ConsumablesDictionary ComputeFastTrackCost(IJob job) =>
        JobsManager.TryGetInstance?.GenerateFastTrackPurchaseContext(job)?.GetPrices(disregardPurchaseHistory: false) ?? [];
}
