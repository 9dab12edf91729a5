using HoardQuest.AssetBuilder.Synth.Blocks;
using HoardQuest.AssetBuilder.Synth.Effects;
using HoardQuest.AssetBuilder.Synth.Scores;

namespace HoardQuest.AssetBuilder.Synth;

/// <summary>The mixing desk: both ears, and what goes to the room and to the chorus.</summary>
public sealed class Mix(Recipe recipe, int length, double rate)
{
    private readonly float[] _left = new float[2 * length];
    private readonly float[] _right = new float[2 * length];
    private readonly float[] _toRoom = new float[2 * length];
    private readonly float[] _toChorus = new float[2 * length];

    public void Add(Voice voice, Note note, Dice dice)
    {
        float[] sound = voice.Player.Play(note, rate, dice);
        double angle = Math.PI / 4 * (1 + voice.Pan);
        var (toLeft, toRight) = ((float)(voice.Volume * Math.Cos(angle)), (float)(voice.Volume * Math.Sin(angle)));
        var (echo, drift) = ((float)(voice.Volume * voice.Room), (float)(voice.Volume * voice.Chorus));

        int at = (int)(note.Start * rate);
        foreach (float sample in sound)
        {
            // What rings over the end of a loop is heard at its start.
            if (at >= _left.Length)
            {
                if (!recipe.Loop)
                {
                    return;
                }

                at %= _left.Length;
            }
            _left[at] += toLeft * sample;
            _right[at] += toRight * sample;
            _toRoom[at] += echo * sample;
            _toChorus[at] += drift * sample;
            at++;
        }
    }

    public float[][] Finish(int channels)
    {
        var room = new Room(recipe.Room, recipe.Dark, rate);
        var chorus = new Chorus(_left.Length / rate, rate);
        var floors = new[] { new Filter(28, 0.7, rate), new Filter(28, 0.7, rate) };
        float[] outLeft = new float[_left.Length], outRight = new float[_left.Length];

        // A loop is played twice: the first time only fills the room.
        for (int round = recipe.Loop ? 0 : 1; round < 2; round++)
        {
            for (int i = 0; i < _left.Length; i++)
            {
                var (chorusLeft, chorusRight) = chorus.Next(_toChorus[i]);
                var (roomLeft, roomRight) = room.Next(_toRoom[i] + 0.2 * _toChorus[i]);
                floors[0].Next(_left[i] + chorusLeft + roomLeft);
                floors[1].Next(_right[i] + chorusRight + roomRight);
                outLeft[i] = (float)floors[0].High;
                outRight[i] = (float)floors[1].High;
            }
        }
        if (channels == 2)
        {
            return [outLeft, outRight];
        }

        for (int i = 0; i < outLeft.Length; i++)
        {
            outLeft[i] = 0.5f * (outLeft[i] + outRight[i]);
        }

        return [outLeft];
    }
}
