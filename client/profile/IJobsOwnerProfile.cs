namespace Zorvik.Common.Player;

/// <summary>Someone for whom timed jobs are done.</summary>
public interface IJobsOwnerProfile;
