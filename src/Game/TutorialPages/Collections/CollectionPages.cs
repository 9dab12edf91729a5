using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Game.Foundation.Async;
using HoardQuest.Game.Foundation.Windows;
using HoardQuest.Game.PetsCollections.Collections;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Game.Player;
using HoardQuest.Game.Screens;
using HoardQuest.Game.Server;
using HoardQuest.Game.Tutorials;
using HoardQuest.Protocol.App;
using HoardQuest.Protocol.PetsCollections;

namespace HoardQuest.Game.TutorialPages.Collections;

/// <summary>The player sees the albums for the first time, and the way back.</summary>
public sealed class CollectionsTutorialPage() : Lesson(TutorialPageKey)
{
    public const string TutorialPageKey = "collections";

    [Inject] private readonly ICameraMovementController _screens = null!;
    [Inject] private readonly IVillageModel _village = null!;
    [Inject] private readonly ISettingsRepository _settings = null!;
    [Inject] private readonly IRESTService _restService = null!;
    [Inject] private readonly Stage _stage = null!;

    public override bool IsDue =>
        _screens.CurrentSectorName == ChunksSettings.Collection
        && _village.Level >= _settings.GetSettings<MechanicsUnlockSettings>().unlockCardCollectionsNecessaryLevel;

    protected override async Task Teach(LessonView view)
    {
        await view.Tell(Texts.TutorialAlbumsRoomText, look: new() { Top = 1000, IsFramed = true });
        var screen = _stage.Scene!.World.FindAll<Collection>().First(screen => screen.GridPosition == _screens.CurrentSector);
        await view.Press(screen.WayBack.Button, look: new() { Dims = false, Hand = HandPlace.FromRight });
        await view.WaitAside(_restService.Mark("collectionsAvailable"));
    }
}

/// <summary>The player gets to know the first pet: what it can do, what it eats, and how it learns.</summary>
public sealed class PetTutorialPage() : Lesson(TutorialPageKey, steps: 3)
{
    public const string TutorialPageKey = "pet";

    private const float LessonTime = 3;

    /// <summary>Seconds in which only the pet asks for food, before the pathfinder explains it.</summary>
    private const float PetAsks = 0.8f;

    [Inject] private readonly IWindowManager _windows = null!;
    [Inject] private readonly IPetsModel _petsModel = null!;
    [Inject] private readonly IRESTService _restService = null!;
    private bool _hasTrained;

    public override bool IsDue =>
        Room is { IsActive: true, IsUnlocked: true, CurrentPet: { PetStatus.CurrentValue: not PetStatus.None } };

    public override bool Interrupts => true;

    // A player who leaves earlier is shown the rest on the next visit.
    protected override bool KnowsEnough => _hasTrained;

    private PetWindow? Room => _windows.GetWindow(typeof(PetWindow)) as PetWindow;

    protected override async Task Teach(LessonView view)
    {
        var room = Room!;
        view.Window = room;
        room.Canvas.UsableUnderBlockers = false;
        try
        {
            await Greet(view, room);
            await Explain(view, room);
        }
        catch (OperationCanceledException) when (!room.Exists)
        {
            // The room also closes when the minimised game comes back. What is left to learn waits until the player enters it again.
            if (!_hasTrained)
            {
                PutOff("The room was closed.");
            }
        }

        _restService.Mark("petsAvailable").Forget();
    }

    private async Task Explain(LessonView view, PetWindow room)
    {
        if (PageCurrentCompleteValue == 0)
        {
            var trick = room.Description;
            await view.Tell(
                Texts.TutorialPetsTrickText, trick, new() { Top = 440, Mood = Pictures.GuidePoint },
                () => view.Point(trick, new TutorialArrowController { Scale = 0.8f }, vertical: VerticalPointerAlign.Top));
            Advance();
        }

        // Without food, or with a pet that has eaten, this step is skipped. The player finds it out later.
        if (PageCurrentCompleteValue == 1 && room.CurrentPet is not { PetStatus.CurrentValue: PetStatus.Inactive })
        {
            Log.Error("Sequence of actions was broken in PetWindow tutorial.");
        }
        else if (PageCurrentCompleteValue == 1 && _petsModel.CountFeed.CurrentValue <= 0)
        {
            Log.Error("There is no food for the Pet for complete Pet tutorial.");
        }
        else if (PageCurrentCompleteValue == 1)
        {
            await view.Rest(PetAsks);
            await view.Press(
                room.FeedButton, Texts.TutorialPetsFeedText,
                new() { Top = 850, Mood = Pictures.GuideWorry, Hand = HandPlace.FromBelow });
            Advance();
            await view.Rest(LessonTime);
        }

        // Without a meal, the step is over now.
        Advance();
        if (_petsModel.CountBoosters.CurrentValue > 0)
        {
            await view.Press(
                room.AddExpButton, Texts.TutorialPetsTrainText,
                new() { Top = 850, Mood = Pictures.GuidePoint, Hand = HandPlace.FromBelow });
            _hasTrained = true;
            await view.Rest(LessonTime);
        }
        else
        {
            Log.Error("There is no experience for the Pet for complete Pet tutorial.");
        }

        await view.Press(room.CloseButton, look: new() { IsSeenFirst = true });
    }

    // A quick player may have opened the cage before the lesson began.
    private static async Task Greet(LessonView view, PetWindow room)
    {
        await Until(view, room, () => room.IsGreeting || !room.IsPetTransaction);
        if (room.PetOpenButton.IsOn)
        {
            await view.Press(room.PetOpenButton, look: new() { Dims = false, HasHand = false });
            await view.Rest(LessonTime);
        }

        await Until(view, room, () => room.SelectButton is { IsOn: true, Interactable: true } || !room.IsGreeting);
        if (room.IsGreeting)
        {
            await view.Press(room.SelectButton, look: new() { Dims = false, Hand = HandPlace.FromRight });
        }
    }

    // In a closed room the condition would never come true.
    private static Task Until(LessonView view, PetWindow room, Func<bool> condition) => view.Until(() => !room.Exists || condition());
}
