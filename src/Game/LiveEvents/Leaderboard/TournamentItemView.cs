/*
 * Draws one player of the ranking in one of two forms, chosen once in the constructor from the
 * place. StandOnPillar sizes the node by the place's entry in Places, while LieInRow gives all
 * rows the same size. Both set the node's size and children, and share the face, the points and
 * the shortened name. Nothing is updated later: a changed ranking needs new views.
 */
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

/// <summary>A player in the ranking: the first three stand on pillars, all others have a row.</summary>
public sealed class TournamentItemView : Node
{
    /// <summary>How many players stand on pillars.</summary>
    public const int Pillars = 3;

    private const int LongestName = 8;
    private const float PillarWidth = 276;
    private const float RowWidth = 828;
    private const float RowHeight = 126;
    /// <summary>
    /// How far the glow reaches beyond the winner's face on each side.
    /// </summary>
    private const float GlowRoom = 40;

    /// <summary>
    /// Indexed by the place, so it needs at least as many entries as Pillars says.
    /// </summary>
    private static readonly (PictureId Pillar, PictureId Medal, float Height, float Face)[] Places =
    [
        (Pictures.EventPillar1, Pictures.EventMedal1, 224, 204),
        (Pictures.EventPillar2, Pictures.EventMedal2, 200, 172),
        (Pictures.EventPillar3, Pictures.EventMedal3, 172, 172),
    ];

    /// <param name="character">Who it is.</param>
    /// <param name="place">Counted from 0.</param>
    public TournamentItemView(ITournamentCharacter character, int place)
    {
        (TournamentCharacter, Rank) = (character, place);
        // The place that was passed in decides, not where the view stands in a list.
        if (place < Pillars)
        {
            StandOnPillar();
        }
        else
        {
            LieInRow();
        }
    }

    public ITournamentCharacter TournamentCharacter { get; }

    /// <summary>Counted from 0.</summary>
    public int Rank { get; }

    private string Points => TournamentCharacter.PointOfRaiting.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Turns the place from 0 into a number from 1: place 3 shows "4".
    /// </summary>
    private static Picture Number(int place) => new(Pictures.EventPlace)
    {
        Place = (28, 18, 86, 86),
        Children = [new Label((place + 1).ToString(CultureInfo.InvariantCulture)) { Font = Fonts.Counter, Place = (6, 12, 74, 60) }],
    };

    /// <summary>
    /// A player without a picture gets the face of an unknown guest.
    /// </summary>
    private Picture FaceAt(Place place) => new(TournamentCharacter.Icon ?? GuestProfileSettings.Unknown) { Place = place, IsRound = true };

    private void StandOnPillar()
    {
        // Rank must be below Pillars here; the constructor sees to that.
        var (pillar, medal, height, face) = Places[Rank];
        // The face overlaps the pillar by 14. For the winner, top is 40 + 204 - 14 = 230 and left
        // (276 - 204) / 2 = 36, which makes the node 454 high. The second has no headroom: top is
        // 158 and the height 358.
        float headroom = Rank == 0 ? GlowRoom : 0, top = headroom + face - 14, left = (PillarWidth - face) / 2;
        (Width, Height) = (PillarWidth, top + height);
        // Place counts down from the upper edge, but y in Position points up, hence the minus for
        // the row of points.
        Children =
        [
            new Picture(Pictures.SymbolGlow)
            {
                // Starts at 0 because headroom equals GlowRoom for the winner, which keeps the
                // glow centred on the face.
                Place = (left - GlowRoom, 0, face + (2 * GlowRoom), face + (2 * GlowRoom)), Enabled = Rank == 0,
            },
            new Picture(pillar) { Place = (0, top, PillarWidth, height) },
            FaceAt((left, headroom, face, face)),
            new Picture(medal) { Place = (left + face - 74, headroom + face - 92, 100, 100) },
            new Label(TournamentCharacter.Name.CutNameToSize(LongestName))
            {
                Font = Fonts.Counter, FontSize = 42, Place = (32, top + 54, PillarWidth - 64, 56),
            },
            new Row
            {
                Spacing = 4,
                Anchor = Anchor.TopLeft,
                Position = new Vector2(PillarWidth / 2, -(top + 132)),
                Children =
                [
                    new Picture(Pictures.IconTrophy) { Size = new Vector2(48) },
                    new Label(Points) { Font = Fonts.Counter, FontSize = 38 },
                ],
            },
        ];
    }

    private void LieInRow()
    {
        (Width, Height) = (RowWidth, RowHeight);
        // The player's own row has another picture and other fonts, so that it stands out; pillars
        // make no such difference.
        Children =
        [
            new Picture(TournamentCharacter.IsPlayer ? Pictures.EventRowOwn : Pictures.EventRow) { Anchor = Anchor.Stretch, Unit = 0.9f },
            Number(Rank),
            FaceAt((136, 10, 102, 102)),
            new Label(TournamentCharacter.Name.CutNameToSize(LongestName))
            {
                Font = TournamentCharacter.IsPlayer ? Fonts.Counter : Fonts.Heading,
                FontSize = 58,
                Align = TextAlign.Left,
                Place = (262, 22, 300, 80),
            },
            new Picture(Pictures.IconTrophy) { Place = (572, 28, 68, 68) },
            new Label(Points)
            {
                Font = TournamentCharacter.IsPlayer ? Fonts.Counter : Fonts.Sum,
                FontSize = 44,
                Align = TextAlign.Left,
                Place = (650, 30, 156, 64),
            },
        ];
    }
}
