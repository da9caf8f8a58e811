/// <summary>How a request to the servers went.</summary>
public enum NetworkResult
{
    None = 0,
    Running = None,
    Success = 1,
    Failed = 2,
}
