using System.Runtime.CompilerServices;

namespace Analytics;

/// <summary>Takes what one area of the game tells, for one outside service. Events for which that service has no word are refused.</summary>
public interface IAnalyticsServiceAPI
{
    AnalyticsAPI Provider { get; }

    void Initialize();

    /// <inheritdoc cref="ApiService.ThrowNotImplementedException"/>
    void ThrowNotImplementedException(string typeName, string methodName);

    protected sealed void ThrowNotImplemented([CallerMemberName] string methodName = "") => ThrowNotImplementedException(GetType().Name, methodName);
}
