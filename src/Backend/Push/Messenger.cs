using HoardQuest.Backend.Campaign;
using HoardQuest.Backend.LiveEvents;
using HoardQuest.Backend.Players;
using HoardQuest.Backend.Slot;
using HoardQuest.Protocol.App;

namespace HoardQuest.Backend.Push;

/// <summary>Decides what is worth a message to a player who is away, and writes it.</summary>
internal static class Messenger
{
    private const int MessagesKept = 8;

    /// <summary>Writes a message, unless the player is there or the message has no words.</summary>
    /// <param name="player">The player who gets it.</param>
    /// <param name="template">The message's id.</param>
    /// <param name="culprit">The name of the player whom it tells about.</param>
    public static void Tell(Player player, string template, string culprit = "")
    {
        if (player.Call.Services.Away.Find(player.Uid) is not { } away
            || !player.Call.Tuning.Server.Messages.TryGetValue(template, out var texts)
            || (texts.GetValueOrDefault(away.Language) ?? texts.Values.FirstOrDefault()) is not { } text)
        {
            return;
        }

        string path = PushMessages.PathOf(player.Uid);
        var messages = player.Call.Documents.Find<PushMessages>(path)?.messages ?? [];
        long last = messages is [.., var latest] ? latest.number : 0;
        PushMessage message = new() { number = last + 1, text = text.Replace("{0}", culprit, StringComparison.Ordinal) };
        player.Call.Documents.Set(path, new PushMessages { messages = [.. messages.TakeLast(MessagesKept - 1), message] });
    }

    /// <summary>What time will bring the player next, of each kind. Something that came since their last call may be among it.</summary>
    public static IEnumerable<Moment> Foresee(Player player)
    {
        var templates = player.Settings<OneSignalSettings>();
        if (player.FullEnergyAt() is { } full)
        {
            yield return new Moment(templates.fullEnergyTemplateId, "", full);
        }

        if (WheelCalls.IsOpen(player))
        {
            yield return new Moment(
                templates.freeSpinTemplateId, "", DateTimeOffset.FromUnixTimeMilliseconds(player.State.FreeWheelTurnAt));
        }

        if (CampaignClock.NextTaxesAt(player) is { } taxes)
        {
            yield return new Moment(templates.getTaxesTemplateId, "", taxes);
        }

        foreach (var entry in player.Call.Tuning.Server.Events.Schedule.Where(entry => player.Level >= entry.FromLevel))
        {
            var phase = EventSchedule.PhaseOf(player.Call, entry.Trigger);
            if (phase.End == DateTimeOffset.MaxValue)
            {
                continue;
            }

            // On the border itself, the earlier phase still holds.
            var turn = phase.End.AddMilliseconds(1);
            bool isTournament = TournamentRace.Find(player.Call, entry.Event) is not null;
            string template = (phase.IsActive, EventSchedule.PhaseOf(player.Call, entry.Trigger, turn).IsActive) switch
            {
                (false, true) => isTournament ? templates.tournamentStartedTemplateId : templates.eventStartedTemplateId,
                (true, false) when isTournament => templates.tournamentOverTemplateId,
                _ => "",
            };
            yield return new Moment(template, entry.Event, turn);
        }
    }

    /// <summary>Whether something that has come is still news: the player may have used it up meanwhile, and await it again.</summary>
    public static bool IsNews(Player player, Moment moment, IEnumerable<Moment> foreseen) =>
        !foreseen.Any(later => later.At > player.Call.Now && later with { At = moment.At } == moment)
        && (moment.Template != player.Settings<OneSignalSettings>().tournamentOverTemplateId
            || player.Events.StartOf(moment.Event) is not null);
}
