using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Keeps what others have done to the village since the player was here last.</summary>
public sealed class VisitorNews(ISpriteLoader spriteLoader, GuestProfileSettings faces, IRESTService restService)
{
    private string? _owner;
    private Visitor[] _visitors = [];

    /// <summary>Nobody, for a player who has signed in since.</summary>
    public Visitor[] Visitors => _owner == restService.UserId.CurrentValue ? _visitors : [];

    /// <summary>Finds out who was there. What this game has no words for is passed over.</summary>
    public async Task Load(IEnumerable<InteractionParameters> interactions)
    {
        _owner = restService.UserId.CurrentValue;
        _visitors = await Task.WhenAll(interactions.Where(static interaction => Enum.IsDefined(interaction.type)).Select(Introduce));
    }

    private async Task<Visitor> Introduce(InteractionParameters interaction)
    {
        var face = await spriteLoader.ConvertUriToSpriteAsync(interaction.avatar, faces);
        EnemyModel enemy = new() { Name = { Value = interaction.name }, Icon = { Value = face } };
        return new Visitor(enemy, interaction.type, interaction.leftTime);
    }
}
