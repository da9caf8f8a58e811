using System.Runtime.CompilerServices;

namespace Analytics;

/// <summary>
/// Passes the events of one area of the game to one external service. By default, events that the service doesn't support are ignored.
/// </summary>
public interface IAnalyticsServiceAPI
{
    AnalyticsAPI Provider { get; }

    void Initialize();

    /// <inheritdoc cref="ApiService.ThrowNotImplementedException"/>
    void ThrowNotImplementedException(string typeName, string methodName);

    protected sealed void ThrowNotImplemented([CallerMemberName] string methodName = "") =>
        ThrowNotImplementedException(GetType().Name, methodName);
}
