using System.Globalization;
using HoardQuest.Engine.Drawing;
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Localisation;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.Server.Sprites;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.LiveEvents.Leaderboard;

/// <summary>A player's row in the ranking, with a medal for the first three.</summary>
public sealed class TournamentItemView : Node
{
    private const int LongestName = 8;

    private static readonly PictureId[] Medals = [Pictures.EventMedal1, Pictures.EventMedal2, Pictures.EventMedal3];

    /// <param name="character">Who it is.</param>
    /// <param name="place">Counted from 0.</param>
    public TournamentItemView(TournamentCharacter character, int place)
    {
        (Character, Rank, Width, Height) = (character, place, 828, 126);
        var row = character.IsPlayer ? Pictures.EventRowOwn : place == 0 ? Pictures.EventRowTop : Pictures.EventRow;
        Children =
        [
            new Picture(row) { Anchor = Anchor.Stretch, Unit = 0.9f },
            Place(place),
            new Picture(character.Icon ?? GuestProfileSettings.Unknown) { Place = (136, 10, 102, 102) },
            new Label(character.Name.CutNameToSize(LongestName))
            {
                Font = Fonts.Heading with { Color = character.IsPlayer ? Color.White : Inks.Paper },
                Align = TextAlign.Left,
                Place = (262, 30, 290, 64),
            },
            new Picture(Pictures.IconTrophy) { Place = (562, 28, 68, 68) },
            new Label(StringFormatHelper.ConvertValueToThousedFormat(character.PointOfRaiting)) { Font = Fonts.Counter, Place = (634, 30, 160, 64) },
        ];
    }

    public TournamentCharacter Character { get; }

    /// <summary>Counted from 0.</summary>
    public int Rank { get; }

    private static new Node Place(int place) => place < Medals.Length
        ? new Picture(Medals[place]) { Place = (18, 8, 106, 106) }
        : new Picture(Pictures.EventPlace)
        {
            Place = (28, 18, 86, 86),
            Children = [new Label((place + 1).ToString(CultureInfo.InvariantCulture)) { Font = Fonts.Counter, Place = (6, 12, 74, 60) }],
        };
}
