using HoardQuest.Engine.Loop;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Keeps the news of what others have done to the village.</summary>
public sealed class VisitorNews(ISpriteLoader spriteLoader, IRESTService restService, GameLoop loop)
{
    private (Opponent Opponent, long HeardAt)[] _visitors = [];
    private bool _isUnread;
    private int _players;

    /// <summary>The latest first.</summary>
    public Opponent[] Visitors => [.. _visitors.Select(Age)];

    /// <summary>Adds these visits to the news. A kind of visit that this game doesn't know is skipped.</summary>
    public Task Load(IEnumerable<InteractionParameters> interactions) => Load(interactions, _players);

    /// <summary>
    /// Asks for visits since the last request. The response also brings the balances up to date, in case somebody has taken coins.
    /// </summary>
    public async Task Refresh()
    {
        int player = _players;
        var answer = await restService.Get(new VillageInteractionsRequest(), checkInternet: false, showError: false);
        await Load(answer?.interactions ?? [], player);
    }

    /// <summary>Called when the player sees the news. Until then, each start of the game shows them again.</summary>
    public void NoteRead()
    {
        if (_isUnread)
        {
            _isUnread = false;
            restService.Get(new VillageInteractionsReadRequest(), checkInternet: false, showError: false).Forget();
        }
    }

    /// <summary>Drops the news, because another player signs in. That player's own are loaded with the rest of the game.</summary>
    public void LeavePlayer()
    {
        _players++;
        (_visitors, _isUnread) = ([], false);
    }

    // What comes too late for one player isn't told to the next.
    private async Task Load(IEnumerable<InteractionParameters> interactions, int player)
    {
        var visitors = await Task.WhenAll(interactions.Where(static interaction => Enum.IsDefined(interaction.type)).Select(Introduce));
        if (player != _players)
        {
            return;
        }

        long now = loop.RealTime.GetTimestamp();
        _visitors = [.. visitors.Select(visitor => (visitor, now)), .. _visitors];
        _isUnread |= visitors.Length > 0;
    }

    private Opponent Age((Opponent Opponent, long HeardAt) news) =>
        news.Opponent with { Timestamp = news.Opponent.Timestamp + (long)loop.RealTime.GetElapsedTime(news.HeardAt).TotalMilliseconds };

    private async Task<Opponent> Introduce(InteractionParameters interaction)
    {
        var face = await spriteLoader.ConvertUriToSpriteAsync(interaction.avatar);
        EnemyModel enemy = new() { Name = { Value = interaction.name }, Icon = { Value = face } };
        return new Opponent(enemy, interaction.type, interaction.leftTime);
    }
}
