using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Effects;
using HoardQuest.AssetBuilder.Synth.Output;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth;

/// <summary>Plays one take of a recipe and makes it a finished clip.</summary>
public static class Studio
{
    /// <summary>Leaves room for the other sounds that play at the same moment.</summary>
    private const double Ceiling = 0.7;

    public static Clip Record(Recipe recipe, Kind kind, int take)
    {
        var dice = Dice.For(recipe.Name, take);
        var notes = new Sequencer(recipe, take, dice).Play();

        // Everything is played at twice the rate, so that no overtone folds back into the sound.
        var mix = new Mix(recipe, (int)Math.Round(recipe.Seconds * kind.Rate), 2.0 * kind.Rate);
        foreach (var (voice, note) in notes)
        {
            mix.Add(voice, note, dice);
        }

        float[][] channels = mix.Finish(kind.Channels).Select(channel => Halver.Halve(channel, recipe.Loop)).ToArray();
        if (!recipe.Loop)
        {
            channels = FadeOut(channels, kind.Rate);
        }

        double loudness = Loudness.Of(channels, kind, recipe.Loop);
        if (loudness < -100)
        {
            throw new FormatException($"{recipe.Name} is silent");
        }

        Amplify(channels, Math.Pow(10, (kind.Loudness + recipe.Level - loudness) / 20));
        Limiter.Apply(channels, Ceiling, kind.Rate, recipe.Loop);
        return new Clip(take == 0 ? recipe.Name : $"{recipe.Name}.{take + 1}", kind, channels);
    }

    private static void Amplify(float[][] channels, double gain)
    {
        foreach (float[] channel in channels)
        {
            for (int i = 0; i < channel.Length; i++)
            {
                channel[i] = (float)(channel[i] * gain);
            }
        }
    }

    /// <summary>Ends the sound where it can no longer be heard, and fades out its last moments.</summary>
    private static float[][] FadeOut(float[][] channels, int rate)
    {
        float peak = channels.Max(channel => channel.Max(Math.Abs));
        int end = channels.Max(channel => Array.FindLastIndex(channel, sample => Math.Abs(sample) > peak / 1000)) + 1;
        int fade = Math.Min(end, (int)(0.08 * rate));
        foreach (float[] channel in channels)
        {
            for (int i = 0; i < fade; i++)
            {
                channel[end - 1 - i] *= (float)Envelope.Smooth((double)i / fade);
            }
        }
        return [.. channels.Select(channel => channel[..end])];
    }
}
