/*
 * Builds running events from the server's tuning files and offers them through a manager that
 * stands still. Run finds an event by its id through Read, which opens the file again on every
 * call, and gives it chips and time. Manager lists such events as active and ignores calls that
 * would start it or choose a primary event.
 */
using HoardQuest.Backend;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Startup;
using HoardQuest.Game.LiveEvents.GameEvents;
using HoardQuest.Protocol.LiveEvents;
using HoardQuest.Protocol.Server;
using R3;

namespace HoardQuest.Gallery.LiveEvents;

/// <summary>Events as the game ships them, with some chips collected and some time left.</summary>
internal static class SampleEvents
{
    private static readonly TimeSpan TimeLeft = new(27, 5, 9);

    public static GameEvent Run(string id, long chips, TimeSpan? timeLeft = null)
    {
        // First throws if the tuning has no event with this id.
        GameEvent running = new(Read<Events>().gameEvents.First(known => known.Id == id), chips);
        // The constructor call carries no time, so Update sets it: 27 hours, 5 minutes and 9
        // seconds unless the caller gives another.
        running.Update(chips, timeLeft ?? TimeLeft);
        return running;
    }

    /// <summary>Reads one of the server's tuning files.</summary>
    public static T Read<T>()
        where T : class, ISettings =>
        ProtocolJson.Read<T>(File.ReadAllText(Path.Combine(new ServerOptions { DataFolder = "" }.TuningFolder, $"{T.Name}.json")))!;

    /// <summary>Nothing but these events runs.</summary>
    public sealed class Manager : IGameEventsManager
    {
        private readonly LiveList<IGameEvent> _running = new();

        public Manager(params IEnumerable<IGameEvent> running)
        {
            foreach (var game in running)
            {
                _running.Add(game);
            }
        }

        /// <summary>
        /// The manager is ready from the start and never raises this, so handlers are simply
        /// dropped.
        /// </summary>
        public event GameServiceReadyHandler? ReadyEvent
        {
            add { }
            remove { }
        }

        public bool IsReady => true;

        public ILiveList<IGameEvent> ActiveGameEvents => _running;

        public Observable<string> PrimaryGameEventStream => Observable.Never<string>();

        public Events Events => Read<Events>();

        public void SetNextPrimaryGameEventStream(string primaryGameEvent)
        {
        }

        public void Initialize(params object[] args)
        {
        }
    }
}
