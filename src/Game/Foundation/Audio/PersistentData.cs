using System.Text.Json;
using System.Text.Json.Serialization;

namespace HoardQuest.Game.Foundation.Audio;

/// <summary>
/// What the player has chosen to hear, as it is stored. Volumes are not init, or a text that lacks them would silence the game.
/// </summary>
internal sealed record PersistentData
{
    [JsonPropertyName("_muteSound")]
    public bool MuteSound { get; init; }

    [JsonPropertyName("_muteMusic")]
    public bool MuteMusic { get; init; }

    [JsonPropertyName("_soundVolume")]
    public float SoundVolume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    [JsonPropertyName("_musicVolume")]
    public float MusicVolume { get; set => field = Math.Clamp(value, 0, 1); } = 1;

    /// <summary>Settings that can't be read are those of a new player.</summary>
    public static PersistentData Read(string text)
    {
        try
        {
            return text.Length == 0
                ? new PersistentData()
                : JsonSerializer.Deserialize(text, AudioTypes.Default.PersistentData) ?? new PersistentData();
        }
        catch (JsonException)
        {
            return new PersistentData();
        }
    }

    public string Write() => JsonSerializer.Serialize(this, AudioTypes.Default.PersistentData);
}

[JsonSerializable(typeof(PersistentData))]
internal sealed partial class AudioTypes : JsonSerializerContext;
