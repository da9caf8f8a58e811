using Jobs;

namespace QuorProfile;

/// <summary>What is stored of a timed job.</summary>
public class QuorJobProfile(JobType jobType)
{
    public JobType JobType { get; } = jobType;
}
