using Analytics;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Network;

/// <summary>Reports a rival for unfair driving or an offensive name.</summary>
public sealed class GSReportPlayerRequest(AnalyticsReportParameters report) : IGSRequest
{
    public override HttpTimeOut Timeout => HttpTimeOut.Short;

    public override bool FailsSilently => true;

    /// <summary>The backend's errors for a report without a reason or about an unknown player, and for a second report about the same duel.</summary>
    protected override IReadOnlyCollection<string> RejectionKeys => [Keys.UID.Value, Keys.Report.ReportPlayerEventKey.Value];

    public override bool HandleError() => false;

    protected override void SendRequest() =>
        SendEvent(
            Keys.Report.ReportPlayerEventKey.Value,
            new JSONClass
            {
                [Keys.UID.Value] = report.reportedUserId,
                [Keys.Report.IndirectContact.Value] = JSONNode.Text(report.indirectContact),
                [Keys.Report.DirectContact.Value] = JSONNode.Text(report.directContact),
                [Keys.Report.AbusiveCornerCutting.Value] = JSONNode.Text(report.abusiveCornerCutting),
                [Keys.Report.OffensiveName.Value] = JSONNode.Text(report.offensiveName),
            }
        );
}
