/*
 * Asks the server for a village to attack or raid and turns the answer into an EnemyVillage. Both
 * searches clear the shared EnemyVillageContainer, send a request, swap in a generated answer if
 * the village is empty, pass the victim to the matching enemy controller, then convert the
 * village. The result is stored in the container and returned as the same object. If a step
 * throws, this code leaves the container at null.
 */
using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Storage;
using HoardQuest.Game.Server;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Game.Village.Raid;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Visits;

/// <summary>Finds out whose village the player visits.</summary>
public sealed class VisitedVillages(
    Container container, IRESTService rest, ISpriteLoader spriteLoader, EnemyVillageContainer enemyVillageContainer, Random random, Log log)
{
    private readonly GeneratedVisits _generated = new(random);

    /// <summary>The village to attack: a chosen player's if both id and key are given.</summary>
    /// <exception cref="InvalidOperationException">The server knows none.</exception>
    public async Task<EnemyVillage> FindAttacked(bool isFakeOutcome, string uid, string key, IReadOnlyList<VillageLevelSettings> levels)
    {
        // Cleared before the request, so that the previous village can't be read while the answer
        // is awaited or after a failure.
        enemyVillageContainer.EnemyVillage = null;
        var attack = await Ask(isFakeOutcome, uid, key) ?? throw new InvalidOperationException("There is no village to attack.");
        bool isEmpty = IsEmpty(attack.village);
        if (isEmpty)
        {
            // The arguments are read before the variable changes, so the server's multiplier and
            // victim go into the generated answer. Rewards, defence flags and friends are then
            // read from that answer.
            attack = _generated.Attack(attack.multiplier, attack.victim);
        }

        container.Resolve<AttackEnemyController>().SetEnemyValues(attack.victim);
        return enemyVillageContainer.EnemyVillage = new EnemyVillage
        {
            Model = Convert(attack.village, levels),
            IsFake = isEmpty,
            Multiplier = attack.multiplier,
            Rewards = attack.rewards,
            IsDefenceAvailable = attack.isDefenceAvailable,
            IsDefenceCalledByDefencePet = attack.isDefenceCalledByDefencePet,
            IsAttackedByPet = !attack.isDefenceAvailable && attack.isDefenceAvoidedByAttackPet,
            AvailableFriends = [.. attack.friendsAsVictims.Select(friend => new EnemyVillage.Opponent(spriteLoader, friend))],
        };
    }

    /// <summary>The village to dig in.</summary>
    /// <exception cref="InvalidOperationException">The server knows none.</exception>
    public async Task<EnemyVillage> FindRaided(bool isFakeOutcome, IReadOnlyList<VillageLevelSettings> levels)
    {
        enemyVillageContainer.EnemyVillage = null;
        var raid = isFakeOutcome
            ? await rest.Get(new PlayerFakeRaidRequest())
            : await rest.Get(new PlayerRaidRequest());
        log.Info($"PlayerRaidResponse download: {raid is not null}");
        if (raid is null)
        {
            throw new InvalidOperationException("There is no village to raid.");
        }

        bool isEmpty = IsEmpty(raid.village);
        // The flag is taken before the answer is replaced, because it later becomes IsFake;
        // testing the generated village instead would lose what the server sent.
        if (isEmpty)
        {
            raid = _generated.Raid(raid.multiplier, raid.victim);
        }

        container.Resolve<RaidEnemyController>().SetEnemyValues(raid.victim);
        return enemyVillageContainer.EnemyVillage = new RaidEnemyVillage(raid) { Model = Convert(raid.village, levels), IsFake = isEmpty };
    }

    /// <summary>
    /// Id and key together outrank isFakeOutcome. With only one of them, say an id and an empty
    /// key, the choice falls to the fake or the ordinary request. Both strings must be non-null,
    /// since their lengths are read.
    /// </summary>
    private async Task<PlayerAttackResponse?> Ask(bool isFakeOutcome, string uid, string key)
    {
        bool isConcrete = uid.Length > 0 && key.Length > 0;
        var attack = isConcrete ? await rest.Get(new PlayerConcreteAttackRequest(uid, key))
            : isFakeOutcome ? await rest.Get(new PlayerFakeAttackRequest())
            : await rest.Get(new PlayerAttackRequest());
        log.Info($"{(isConcrete ? "PlayerConcreteAttackRequest" : "PlayerAttackResponse")} download: {attack is not null}");
        return attack;
    }

    private bool IsEmpty(VillageParameters village)
    {
        if (!GeneratedVisits.IsEmpty(village))
        {
            return false;
        }

        log.Warning("Received EMPTY village!!!");
        return true;
    }

    /// <summary>
    /// The level is an index into the settings: with three entries, 0 to 2 are converted, while -1
    /// and 3 throw. An empty list therefore refuses every village.
    /// </summary>
    private VillageModel Convert(VillageParameters village, IReadOnlyList<VillageLevelSettings> levels) =>
        village.level >= 0 && village.level < levels.Count
            ? new VillageParametersToVillageModelAdapter(container, levels).Convert(village)
            : throw new InvalidOperationException($"The village settings have no level {village.level}.");
}
