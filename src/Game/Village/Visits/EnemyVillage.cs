using HoardQuest.Engine.Drawing;
using HoardQuest.Game.Server.Sprites;
using HoardQuest.Protocol.Village;

namespace HoardQuest.Game.Village.Visits;

/// <summary>The village that the player attacks or raids, and what is known of the visit before it begins.</summary>
public class EnemyVillage
{
    public required VillageModel Model { get; init; }

    /// <summary>The game has made up this village, because the server's had no building.</summary>
    public bool IsFake { get; init; }

    /// <summary>The spin's bet, by which all coins are multiplied.</summary>
    public int Multiplier { get; init; } = 1;

    public PlayerAttackRewards Rewards { get; init; } = new();

    /// <summary>The shot will be stopped.</summary>
    public bool IsDefenceAvailable { get; init; }

    /// <summary>It is a pet that will stop the shot, and no shield.</summary>
    public bool IsDefenceCalledByDefencePet { get; init; }

    /// <summary>The player's pet strikes in place of the catapult.</summary>
    public bool IsAttackedByPet { get; init; }

    /// <summary>Friends who can be attacked instead.</summary>
    public IReadOnlyList<Opponent> AvailableFriends { get; init; } = [];

    /// <summary>What a shot at this building pays.</summary>
    public long CoinsFor(HouseBonus building) => RewardFor(building).coins * Multiplier;

    public PlayerAttackRewardsBuilding RewardFor(HouseBonus building) => building switch
    {
        HouseBonus.TownHall => Rewards.townHall,
        HouseBonus.Home => Rewards.home,
        HouseBonus.Marketplace => Rewards.marketPlace,
        HouseBonus.Statue => Rewards.statue,
        HouseBonus.Wall => Rewards.wall,
        _ => throw new ArgumentOutOfRangeException(nameof(building), building, "No village has such a building."),
    };

    /// <summary>A friend to attack, whose face may still be on its way.</summary>
    public sealed class Opponent
    {
        public Opponent(ISpriteLoader spriteLoader, OutputOpponent friend)
        {
            (Name, Key, Uid, CountryCode) = (friend.Name, friend.Key, friend.Uid, friend.CountryCode);
            (Coins, Rating) = (friend.Coins, friend.Rating);
            _ = LoadAvatar(spriteLoader, friend.Avatar);
        }

        public PictureId Avatar { get; private set; } = GuestProfileSettings.Unknown;

        public string Name { get; }

        public string Key { get; }

        public string Uid { get; }

        public string CountryCode { get; }

        public long Coins { get; }

        public long Rating { get; }

        private async Task LoadAvatar(ISpriteLoader spriteLoader, string url) =>
            Avatar = await spriteLoader.ConvertUriToSpriteAsync(url) ?? Avatar;
    }
}
