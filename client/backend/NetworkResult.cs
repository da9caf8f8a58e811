/// <summary>The result of a request to the servers.</summary>
public enum NetworkResult
{
    None = 0,
    Running = None,
    Success = 1,
    Failed = 2,
}
