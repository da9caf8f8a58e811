using System.Text;
using SeasonalContent;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Assets.Catalogs;

/// <summary>The services' table of the same grands prix that the game knows.</summary>
internal sealed class GrandPrixTable : ContentPiece
{
    public override void Build(ContentOutput content)
    {
        List<ISeasonalContentDescription> contents = GrandPrixRecords.Build().ContentsDescriptions;
        GPEventSeasonDescription season = contents.OfType<GPEventSeasonDescription>().Single();
        var table = new JSONClass
        {
            [Keys.GPEvents.SeasonUID.Value] = season.UniqueID,
            [Keys.GPEvents.GPEventLeagueIdToLeaguePoolID.Value] = season._gpEventLeagueIdToLeaguePoolID.ToJSONString(),
            [Keys.GPEvents.GPEventsArray.Value] = new JSONArray([.. contents.OfType<GPEventDescription>().Select(static grandPrix => new JSONClass
            {
                [Keys.UID.Value] = grandPrix.UniqueID,
                [Keys.GPEvents.Series.Value] = new JSONArray(grandPrix.GPEventSeries.ConvertAll(static serie => serie.ToJSON())),
            })]),
            [Keys.GPEvents.Sessions.Value] = new JSONArray([.. SeriesCircuits.All
                .SelectMany(static circuit => GrandPrixRecords.BuildSessions(new KivoRace(SeriesIds.GrandPrixRaces + circuit.Id), circuit))
                .Select(static session => new JSONClass
                {
                    [Keys.UID.Value] = session.UniqueID, [Keys.GPEvents.Objectives.Value] = session.Objectives!.ToJSON(),
                })]),
        };
        content.File($"{ServiceTables.Folder}/{ServiceTables.GrandsPrix}", Encoding.UTF8.GetBytes(table.ToString()));
    }
}
