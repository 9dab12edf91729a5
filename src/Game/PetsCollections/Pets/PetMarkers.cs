/*
 * Holds small records that outlast a restart: the food and booster counts last reported, and a
 * mark for each pet that was chosen or let out. Each record offers PersistentId as its key, Format
 * as its JSON shape and Restore to copy loaded data into an existing object. The two counters have
 * one fixed key each, while the pet marks build theirs from PetType, so marks for several pets can
 * lie side by side. PetMarkerTypes supplies the generated JSON metadata behind each Format and
 * leaves read-only properties such as PersistentId out of the stored data.
 */
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using HoardQuest.Game.Foundation.Storage;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>The food that was reported last, so that a restart reports nothing anew.</summary>
public sealed class FoodCountChangedEventPersistent : IPersistent<FoodCountChangedEventPersistent>
{
    public static JsonTypeInfo<FoodCountChangedEventPersistent> Format => PetMarkerTypes.Default.FoodCountChangedEventPersistent;

    public long FoodCount { get; set; }

    public string PersistentId => "food_count_changed";

    public void Restore(FoodCountChangedEventPersistent data) => FoodCount = data.FoodCount;
}

/// <summary>The experience in stock that was reported last.</summary>
public sealed class BoostersCountChangedEventPersistent : IPersistent<BoostersCountChangedEventPersistent>
{
    public static JsonTypeInfo<BoostersCountChangedEventPersistent> Format => PetMarkerTypes.Default.BoostersCountChangedEventPersistent;

    public long BoostersCount { get; set; }

    public string PersistentId => "boosters_count_changed";

    public void Restore(BoostersCountChangedEventPersistent data) => BoostersCount = data.BoostersCount;
}

/// <summary>The player has chosen this pet, and nobody has reported it yet.</summary>
public sealed class PetSelectEventPersistent : IPersistent<PetSelectEventPersistent>
{
    public static JsonTypeInfo<PetSelectEventPersistent> Format => PetMarkerTypes.Default.PetSelectEventPersistent;

    public PetBonus PetType { get; set; }

    /// <summary>
    /// Follows PetType, so that has to be set before the key is read, or the key names the enum's
    /// default value.
    /// </summary>
    public string PersistentId => GetPersistentId(PetType);

    public static string GetPersistentId(PetBonus petBonus) => $"pet_{petBonus}_selected".ToLowerInvariant();

    public void Restore(PetSelectEventPersistent data) => PetType = data.PetType;
}

/// <summary>The player has let this pet out of its cage, and nobody has reported it yet.</summary>
public sealed class PetOpenEventPersistent : IPersistent<PetOpenEventPersistent>
{
    public static JsonTypeInfo<PetOpenEventPersistent> Format => PetMarkerTypes.Default.PetOpenEventPersistent;

    public PetBonus PetType { get; set; }

    public string PersistentId => GetPersistentId(PetType);

    public static string GetPersistentId(PetBonus petBonus) => $"pet_{petBonus}_opened".ToLowerInvariant();

    public void Restore(PetOpenEventPersistent data) => PetType = data.PetType;
}

[JsonSourceGenerationOptions(IgnoreReadOnlyProperties = true)]
[JsonSerializable(typeof(FoodCountChangedEventPersistent))]
[JsonSerializable(typeof(BoostersCountChangedEventPersistent))]
[JsonSerializable(typeof(PetSelectEventPersistent))]
[JsonSerializable(typeof(PetOpenEventPersistent))]
internal sealed partial class PetMarkerTypes : JsonSerializerContext;
