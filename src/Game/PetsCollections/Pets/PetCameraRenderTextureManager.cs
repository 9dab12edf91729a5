using HoardQuest.Engine.Injection;
using HoardQuest.Engine.Nodes;
using HoardQuest.Protocol.PetsCollections;
using R3;

namespace HoardQuest.Game.PetsCollections.Pets;

/// <summary>Keeps one living figure of each pet, which the pets' room mirrors.</summary>
public sealed class PetCameraRenderTextureManager(Stage stage, Live<IPetsModel> petsModel) : IDisposable
{
    private readonly Dictionary<string, PetAnimatorController> _items = [];
    private readonly CompositeDisposable _disposables = [];

    /// <summary>Lets the figures follow the pets of the player who has signed in.</summary>
    public void Init()
    {
        _disposables.Clear();
        var pets = petsModel.Value;
        foreach (var pet in pets.Pets)
        {
            pet.PetStatus.Select(static status => status == PetStatus.Active).DistinctUntilChanged()
                .Subscribe(isAwake => _items.GetValueOrDefault(pet.ID)?.Sleep(!isAwake))
                .AddTo(_disposables);
        }

        // A pet that has learnt something while another one was selected is glad when the player takes it along.
        var levels = pets.Pets.ToDictionary(static pet => pet.ID, static pet => pet.Level.CurrentValue);
        pets.SelectedPetLevel.Subscribe(level =>
        {
            if (pets.SelectedPetID.CurrentValue is { } id && level > levels[id])
            {
                levels[id] = level;
                _items.GetValueOrDefault(id)?.LevelUp();
            }
        }).AddTo(_disposables);
    }

    /// <summary>The pet's figure, which is made when somebody first asks for it.</summary>
    public PetAnimatorController GetAnimatorController(string id)
    {
        if (!_items.TryGetValue(id, out var item))
        {
            _items[id] = item = stage.Permanent.Add(new PetAnimatorController(id) { Visible = false });
            item.Sleep(petsModel.Value.Pets.FirstOrDefault(pet => pet.ID == id)?.PetStatus.CurrentValue != PetStatus.Active);
        }

        return item;
    }

    public void Dispose() => _disposables.Dispose();
}
