// Commands have the names of their request records, so the records are always written with this prefix.
global using Requests = Vellmarch.Shared.Requests;
